import { expect, it } from 'vitest'
import { faultIn, newOwnerChange, ownerChangeOf } from './ownerChange'

it.each([
  [[' '], ['13800006027'], '请输入业主姓名'],
  [['陈慕华'], ['', ' '], '请输入手机号码'],
  [['陈慕华'], ['13800006027', '880268'], '请输入正确的手机号码'],
  [['陈慕华'], ['(0571)88000268', '0571-88000268', '物业 8800026', '+86 13800006027 ', ''], ''],
  [['陈慕华'], ['13800006027/13800006028'], '请输入正确的手机号码'],
  [['陈慕华'], ['手机13800006027 座机0571-88000268'], '请输入正确的手机号码'],
])('names %j and numbers %j: "%s"', (names, phones, fault) => {
  expect(faultIn({ ...newOwnerChange(), names, phones })).toBe(fault)
})

it('requests the entered data for this house, and for the chosen houses with their own areas', () => {
  const form = { ...newOwnerChange({ custCode: 'C1', buildArea: 89.6 }), names: ['陈慕华 ', ''], phones: [' 13800006027', ''] }
  const garage = { custCode: 'C3', houseAlias: 'B1-128', buildArea: 12.5, totalName: '', totalPhone: '' }
  const shop = { ...garage, custCode: 'C4', buildArea: undefined }
  expect(ownerChangeOf({ ...form, proofImg: [{ url: 'https://oss/paper.jpg' }] }, [garage, shop])).toEqual({
    custCode: 'C1',
    totalName: ['陈慕华'],
    totalPhone: ['13800006027'],
    buildArea: '89.6',
    reason: '所填资料与官方不符',
    authType: 1,
    proofImg: ['https://oss/paper.jpg'],
    custList: [
      { custCode: 'C3', buildArea: '12.5' },
      { custCode: 'C4', buildArea: '' },
    ],
  })
})
