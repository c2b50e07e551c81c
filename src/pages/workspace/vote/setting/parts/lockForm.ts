import type { LockGroup, LockItem, SavedLockConfig, SubjectLockConfig } from '@/common/api/pollSettings'

interface LockForm {
  open: boolean
  unlockTime: string
  /** Codes of the locked items. */
  locked: string[]
}

const codesIn = (groups: LockGroup[], holds: (item: LockItem) => boolean) =>
  ([] as LockItem[])
    .concat(...groups.map(({ list }) => list ?? []))
    .filter(holds)
    .map(({ authBusiCode }) => authBusiCode)

/** Turns the server's settings into the form. Without an unlock time, the end of the meeting is preset. */
export const readLock = ({ open, unlockTime, groups }: Partial<SubjectLockConfig>, endTime: string): LockForm => ({
  open: open ?? false,
  unlockTime: unlockTime || endTime,
  locked: codesIn(groups ?? [], ({ locked }) => locked),
})

/** Returns the data to save. Codes that the server doesn't offer are left out. */
export const lockToSave = ({ open, unlockTime, locked }: LockForm, groups: LockGroup[]): SavedLockConfig => ({
  open,
  lockAuthBusiCodes: open ? codesIn(groups, ({ authBusiCode }) => locked.includes(authBusiCode)) : [],
  unlockTime,
})
