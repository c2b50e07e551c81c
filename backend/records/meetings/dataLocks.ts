/*
 * Keeps which data of a meeting is locked and until when. `isLocked` answers for a single kind of
 * data at this moment, while `lockGroups` lays out everything lockable with a mark on the given
 * codes, without regard to `open` or the time.
 */
import type { LockGroup, SavedLockConfig } from '@/common/api/pollSettings'
import { collection } from '../../collection'
import { day, now } from '../../time'

/** Data that a lock can cover. "100020117" is the result of the topics. */
const lockable = [
  { name: '投票结果', items: { '100020117': '议题结果报表', '100020118': '单元统计' } },
  { name: '投票明细', items: { '100020105': '投票记录与表决票', '100020106': '选票影像' } },
]

/** Locks by meeting. A meeting without an entry was never locked. */
export const dataLocks = collection<SavedLockConfig & { subjectCode: string }>(() => [
  { subjectCode: 'VS1108', open: true, lockAuthBusiCodes: ['100020117', '100020105'], unlockTime: day(30, '20:00') },
])

export const lockOf = (subjectCode: unknown) => dataLocks.find((lock) => lock.subjectCode === subjectCode)

/**
 * A lock holds only while it is open, covers this code and its time hasn't come; at `unlockTime`
 * itself the data is free. The code goes through `String` because the list holds strings, so a
 * number matches too.
 */
export const isLocked = (subjectCode: unknown, authBusiCode: unknown) => {
  const lock = lockOf(subjectCode)
  return Boolean(lock?.open && lock.lockAuthBusiCodes.includes(String(authBusiCode)) && now() < lock.unlockTime)
}

/**
 * Codes that `lockable` doesn't know are dropped. Items come in ascending order of their codes,
 * since JavaScript sorts such integer keys whatever order they are written in.
 */
export const lockGroups = (locked: string[]): LockGroup[] =>
  lockable.map(({ name, items }) => ({
    name,
    list: Object.entries(items).map(([authBusiCode, item]) => ({
      name: item,
      authBusiCode,
      locked: locked.includes(authBusiCode),
    })),
  }))
