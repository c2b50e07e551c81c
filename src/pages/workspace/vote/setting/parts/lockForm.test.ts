/*
 * Follows a lock from the server's settings to the form and back, and checks what keeps it from
 * being saved. The shared groups include one whose list is null, which must count as empty.
 */
import { expect, test } from 'vitest'
import type { LockGroup } from '@/common/api/pollSettings'
import { lockToSave, readLock, whatLockLacks } from './lockForm'

const item = (authBusiCode: string, locked = false) => ({ name: authBusiCode, authBusiCode, locked })
const groups: LockGroup[] = [
  { name: '结果', list: [item('A', true), item('B')] },
  { name: '名册', list: null },
  { name: '票', list: [item('C', true)] },
]

test('locked items are sent in the order of their groups, some of which are empty; without the lock nothing is sent', () => {
  // The settings have no unlock time, so the second argument is taken.
  const form = readLock({ open: true, groups }, '2025-03-31 18:00:00')
  expect(form).toEqual({ open: true, unlockTime: '2025-03-31 18:00:00', locked: ['A', 'C'] })
  // The form lists C before B, but the groups decide the order. A code that no group offers is
  // dropped.
  expect(lockToSave({ ...form, locked: ['C', 'B', 'gone'] }, groups).lockAuthBusiCodes).toEqual(['B', 'C'])
  expect(lockToSave({ ...form, open: false }, groups).lockAuthBusiCodes).toEqual([])
})

test.each([{}, { open: null, unlockTime: null, groups: null }])('a meeting without a lock is read from %j', (sent) => {
  expect(readLock(sent as never, '')).toEqual({ open: false, unlockTime: '', locked: [] })
})

// Each row changes a complete lock. The code `gone` is in no group, so nothing remains to be
// locked. A lock that is switched off lacks nothing, even when empty.
test.each([
  [{ unlockTime: '' }, '请选择自动解锁时间'],
  [{ unlockTime: '2025-03-31 18:00:00' }, '自动解锁时间已过，请重新选择'],
  [{ locked: ['gone'] }, '请选择要锁定的数据'],
  [{ open: false, unlockTime: '', locked: [] }, undefined],
  [{}, undefined],
])('a lock with %j lacks %s', (part, missing) => {
  // The preset time lies far ahead because it is compared with the current time.
  expect(whatLockLacks({ open: true, unlockTime: '2999-05-01 20:00:00', locked: ['A'], ...part }, groups)).toBe(missing)
})
