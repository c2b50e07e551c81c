// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { handOnPartaker, readPartaker, remarksOf } from './partakerHouse'

test('the household is found even if the server sends the key of its questionnaire as a number', () => {
  handOnPartaker(JSON.parse('{ "id": 1, "projectKey": 7001 }'), '7001')
  expect([readPartaker('7001')?.id, readPartaker('7002')?.id]).toEqual([1, undefined])
})

test.each([
  ['["业主未回来","周末来取"]', '业主未回来<br />周末来取'],
  ['[]', ''],
  ['按门铃无人应<br />再来', '按门铃无人应<br />再来'],
  ['备注：[]', ''],
  [null, ''],
])('the remarks of a visit, sent as %j', (visitRemarks, shown) => {
  expect(remarksOf({ visitRemarks })).toBe(shown)
})
