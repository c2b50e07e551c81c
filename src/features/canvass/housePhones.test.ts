import { expect, test } from 'vitest'
import { phonesOf } from './housePhones'

test('a number counts as wrong only if all its digits match', () => {
  expect(phonesOf({ totalPhone: '13800000001/138000000011/', errPhone: '138000000011' })).toEqual([
    { phone: '13800000001', flag: true },
    { phone: '138000000011', flag: false },
  ])
  expect(phonesOf({ totalPhone: null })).toEqual([])
})
