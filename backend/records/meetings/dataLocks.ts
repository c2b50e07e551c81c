import { collection } from '../../collection'
import { day, now } from '../../time'

/** Keeps what a meeting has brought to light from everybody, until a time. */
export interface DataLock {
  subjectCode: string
  open: boolean
  /** What is locked: "100020117" is the result of its topics. */
  lockAuthBusiCodes: string[]
  unlockTime: string
}

export const dataLocks = collection<DataLock>(() => [
  { subjectCode: 'VS1108', open: true, lockAuthBusiCodes: ['100020117'], unlockTime: day(30, '20:00') },
])

export const isLocked = (subjectCode: unknown, authBusiCode: unknown) =>
  dataLocks.some(
    (lock) =>
      lock.subjectCode === subjectCode &&
      lock.open &&
      lock.lockAuthBusiCodes.includes(String(authBusiCode)) &&
      now() < lock.unlockTime,
  )
