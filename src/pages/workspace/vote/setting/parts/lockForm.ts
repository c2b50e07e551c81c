import dayjs from 'dayjs'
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

/** Returns the reason why the lock can't be saved yet, or undefined. */
export function whatLockLacks(form: LockForm, groups: LockGroup[]): string | undefined {
  if (!form.open) return undefined
  if (!form.unlockTime) return '请选择自动解锁时间'
  if (dayjs(form.unlockTime).isBefore(dayjs())) return '自动解锁时间已过，请重新选择'
  if (!lockToSave(form, groups).lockAuthBusiCodes.length) return '请选择要锁定的数据'
}
