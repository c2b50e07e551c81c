import type { LockGroup, LockItem, SavedLockConfig, SubjectLockConfig } from '@/common/api/pollSettings'

export interface LockForm {
  open: boolean
  unlockTime: string
  /** Codes of what is locked. */
  locked: string[]
}

const codesIn = (groups: LockGroup[], holds: (item: LockItem) => boolean) =>
  ([] as LockItem[])
    .concat(...groups.map(({ list }) => list ?? []))
    .filter(holds)
    .map(({ authBusiCode }) => authBusiCode)

/** As a rule a meeting is locked until it ends. */
export const readLock = ({ open, unlockTime, groups }: Partial<SubjectLockConfig>, endTime: string): LockForm => ({
  open: open ?? false,
  unlockTime: unlockTime || endTime,
  locked: codesIn(groups ?? [], ({ locked }) => locked),
})

/** Only what can be locked, in its order. */
export const lockToSave = ({ open, unlockTime, locked }: LockForm, groups: LockGroup[]): SavedLockConfig => ({
  open,
  lockAuthBusiCodes: open ? codesIn(groups, ({ authBusiCode }) => locked.includes(authBusiCode)) : [],
  unlockTime,
})
