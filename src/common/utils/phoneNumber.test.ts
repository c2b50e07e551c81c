import { expect, it } from 'vitest'
import { copiedNumber, splitNumbers, withoutMarks } from './phoneNumber'

it('numbers of one field: empty pieces are dropped', () => {
  expect(splitNumbers('/13800000001// /0571-88000268/')).toEqual(['13800000001', '0571-88000268'])
  expect(splitNumbers('1，2,3、4')).toEqual(['1', '2', '3', '4'])
})

it.each([
  ['+86 138 0000 0601', '13800000601'],
  ['\u202a+86\u00a0138\u00a00000\u00a00601\u202c', '13800000601'],
  ['+86 138-0000-0601', '138-0000-0601'],
  ['+8613800000601', '13800000601'],
  ['+86 571 8800 0268', '+86 571 8800 0268'],
  ['+861380000060', '+861380000060'],
])('the copied number %s is taken over as %s', (copied, number) => expect(copiedNumber(copied)).toBe(number))

it('every mobile number of a text loses its country code', () =>
  expect(withoutMarks('+8613800000001，+86 138 0000 0002')).toBe('13800000001，138 0000 0002'))
