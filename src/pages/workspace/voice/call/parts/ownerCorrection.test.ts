/*
 * Checks how the correction form becomes the data to send, or the message for the first fault.
 * Each case starts from the prefilled form of one voter and overrides single fields, so the fields
 * not named stay valid unless the case is about them.
 */
import { expect, test } from 'vitest'
import { correctionOf, ownerChangeFrom } from './ownerCorrection'

/**
 * Encoded twice, as `realNumber` expects. "88000268" and "unreadable" have no "_", so they give no
 * real number and the entry stays as typed.
 */
const number = (phoneNum: string, real: string) => ({ phoneNum, ecData: btoa(btoa(real)) })
const house = { houseId: 7, houseName: '1幢', custCode: 'C7' }
const phoneNumList = [
  number('138****7751', '1_13800007751'),
  number('138****7751', '1_13816807751'),
  number('0571-88000268', '88000268'),
  number('139****0001', 'unreadable'),
]
const voter = {
  voterId: 1,
  voterName: '程以宁',
  totalHouseName: '',
  subjectInsId: 1,
  communityId: 1,
  certCode: '',
  houseList: [house],
  phoneNumList,
}

const change = (given: object) => ownerChangeFrom({ ...correctionOf(voter, house), ...given }, house, phoneNumList)

// Equal masks are resolved in list order, and each known number is used once.
test.each([
  ['two that look alike', '138****7751/ 138****7751', ['13800007751', '13816807751']],
  ['a new one between them', '138****7751/13900000002/138****7751', ['13800007751', '13900000002', '13816807751']],
  ['copied from the list of calls', '139 0000 0002/0571-8800 0268', ['13900000002', '0571-88000268']],
  ['one that is shown whole', '0571-88000268', ['0571-88000268']],
])('numbers are sent without the mask: %s', (_what, phoneNums, sent) => {
  expect(change({ phoneNums })).toMatchObject({ phoneNums: sent })
})

// A third equal mask finds no known number left and keeps its stars. With `{}`, the prefilled
// "139****0001" keeps them, too.
test.each([
  ['a third one that looks alike', { phoneNums: '138****7751/138****7751/138****7751' }, '业主电话信息不正确，无法提交'],
  ['one that can not be decoded', {}, '业主电话信息不正确，无法提交'],
  ['no number', { phoneNums: ' ', ownerNames: '' }, '手机号码不能为空'],
  ['no name', { ownerNames: ' / ' }, '业主姓名不能为空'],
  ['strokes alone', { phoneNums: '/' }, '手机号码不能为空'],
])('%s is refused', (_what, given, fault) => {
  expect(change(given)).toBe(fault)
})

test('names keep their blanks and commas, and empty entries are removed', () => {
  expect(change({ phoneNums: '13900000002，13900000003', ownerNames: ' 程以宁/ /方圆,代' })).toMatchObject({
    ownerNames: [' 程以宁', '方圆,代'],
    phoneNums: ['13900000002', '13900000003'],
    certCodes: [],
    checkReason: null,
  })
})
