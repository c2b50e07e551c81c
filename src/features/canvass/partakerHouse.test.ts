import { expect, test } from 'vitest'
import { remarksOf } from './partakerHouse'

test.each([
  ['["业主未回来","周末来取"]', '业主未回来<br />周末来取'],
  ['[]', ''],
  ['按门铃无人应<br />再来', '按门铃无人应<br />再来'],
  ['备注：[]', ''],
  [null, ''],
])('the remarks of a visit, sent as %j', (visitRemarks, shown) => {
  expect(remarksOf({ visitRemarks })).toBe(shown)
})
