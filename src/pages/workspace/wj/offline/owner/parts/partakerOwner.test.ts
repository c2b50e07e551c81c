import { expect, test } from 'vitest'
import { newOwnerChange } from '@/features/canvass/ownerChange'
import { faultIn } from './partakerOwner'

test.each([
  [[' '], ['13800000001'], [], '请输入业主姓名'],
  [['程远（代）', '苏 曼青', '阿依古丽·买买提'], ['770'], [], '【苏 曼青】不正确，请输入正确的姓名'],
  [['李䶮', '𠮷田Anna2'], ['13800000001'], [], ''],
  [['程远'], [''], [], '请输入手机号码'],
  [['程远'], ['770', '0571-88000268', '771'], [], '【771】不正确，请输入正确的手机号码'],
  [['程远'], ['13800000001'], ['33010519780316100x', ''], ''],
  [['程远'], ['13800000001'], ['3301051978031610'], '请输入正确的身份证号'],
])('names %j, numbers %j, identity numbers %j', (names, phones, certCodes, fault) => {
  expect(faultIn({ ...newOwnerChange(), names, phones }, certCodes)).toBe(fault)
})

test('a stored name is checked only once the user has changed it', () => {
  const fault = (name: string) => faultIn({ ...newOwnerChange(), names: [name], phones: ['13800000001'] }, [], ['程远（代）'])
  expect([fault('程远（代）'), fault('程远（')]).toEqual(['', '【程远（】不正确，请输入正确的姓名'])
})
