/*
 * Checks how the typed conditions for dispatching calls become a search, and how areas and
 * household states are turned into text.
 */
import { expect, test } from 'vitest'
import { areaText, searchFor, usualFilter, voterStatusText } from './dispatchFilter'

// `Number('')` is 0, so empty input needs its own check to avoid "0.00". '.' and '1.2.3' give NaN,
// which fails `area >= 0`.
test.each([
  ['9', '9.00'],
  ['10.456', '10.46'],
  ['0', '0.00'],
  ['', ''],
  ['.', ''],
  ['1.2.3', ''],
  ['-5', ''],
])('the typed area "%s" is sent as "%s"', (typed, text) => {
  expect(areaText(typed)).toBe(text)
})

test('empty conditions are left out of the search, or null', () => {
  const place = { assignCode: 'GO1', projectCode: 'VS1', projectType: 1000, addressList: [] }
  const usual = searchFor(usualFilter(), place)
  expect(usual).toMatchObject({
    ...place,
    voterStatus: [1, 2, 3],
    mistakePhoneFlag: 1,
    allocationFlag: 2,
    assignFlag: 0,
    callTime: null,
    targetType: 1,
  })
  for (const field of ['overseeStatus', 'minBuildArea', 'maxBuildArea'] as const) expect(usual[field]).toBeUndefined()
  // The text '0' is truthy, so `callTime` is kept, while the number 0 in `overseeStatus` means no
  // condition and is dropped. The blank inside "Li Ming" stays, unlike those in a copied phone
  // number.
  expect(searchFor({ ...usualFilter(), search: ' Li Ming ', overseeStatus: 2, maxBuildArea: '90.00', callTime: '0' }, place)).toMatchObject(
    {
      search: 'Li Ming',
      overseeStatus: 2,
      maxBuildArea: '90.00',
      callTime: '0',
    },
  )
})

test('calls are found by a number that was copied with blanks', () => {
  expect(searchFor({ ...usualFilter(), search: ' 138 0000 0601' }, {} as never).search).toBe('13800000601')
})

test.each([
  [[1, 2, 3], '全部'],
  [[3], '已投票'],
  [[1, 2], '已选2项'],
  [[], ''],
])('the statuses %j read "%s"', (chosen, text) => {
  expect(voterStatusText(chosen)).toBe(text)
})
