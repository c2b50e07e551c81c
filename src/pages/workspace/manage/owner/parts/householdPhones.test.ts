import { expect, it } from 'vitest'
import { faultInNumbers, freePlaces } from './householdPhones'

const person = (...numbers: string[]) => ({
  code: 'P1',
  name: '陈慕华',
  role: 1,
  roleMsg: '业主',
  phoneNums: numbers.map((phoneNum) => ({ phoneNum, auth: true })),
})

it('a house has at most three numbers; a number of two people counts once', () => {
  expect(freePlaces({})).toBe(3)
  expect(freePlaces({ owners: [person('1', '2'), person('2', '')], phoneNums: ['2'] })).toBe(1)
  expect(freePlaces({ owners: [person('1', '2')], phoneNums: ['3'] })).toBe(0)
})

it.each([
  ['', 3, '请输入手机号'],
  ['//', 3, '请输入正确的手机号'],
  ['13800000001/13800000002', 1, '最多输入1个手机号'],
  ['/13800000001//', 1, ''],
  ['0571-88000268/01088000268', 2, ''],
  ['12800000001', 3, '请输入正确的手机号'],
  ['13800000001x', 3, '请输入正确的手机号'],
])('numbers typed as "%s" with %i places left: "%s"', (text, free, fault) => {
  expect(faultInNumbers(text, free)).toBe(fault)
})
