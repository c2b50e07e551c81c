/*
 * Checks, for the same list and rules, the refusal text together with the list after adding a
 * photo, and then the limits of the badge.
 */
import { expect, test } from 'vitest'
import { addShot, badgeText, refusal, type ShotListRules } from './shotList'

const rules = (limit: number | null, more: Partial<ShotListRules> = {}): ShotListRules => ({
  single: false,
  limit,
  whenFull: 'refuse',
  ...more,
})

// In single mode the limit is skipped, so even with limit 0 the new photo replaces "a".
test.each([
  [['a', 'b'], rules(2), '最多拍摄2张照片', ['a', 'b']],
  [[], rules(0), '已达到照片数量上限', []],
  [['a'], rules(2), '', ['a', 'new']],
  [['a'], rules(0, { single: true }), '', ['new']],
  [['a', 'b'], rules(2, { whenFull: 'replaceLast' }), '', ['a', 'new']],
])('%j under %j', (shots, listRules, text, after) => {
  expect([refusal(shots, listRules), addShot(shots, 'new', listRules)]).toEqual([text, after])
})

test('the badge counts from two to nine', () => {
  expect([1, 2, 9, 10].map(badgeText)).toEqual(['', '2', '9', '9+'])
})
