import { expect, it } from 'vitest'
import { splitNumbers } from './phoneNumber'

it('numbers of one field: empty pieces are dropped', () => {
  expect(splitNumbers('/13800000001// /0571-88000268/')).toEqual(['13800000001', '0571-88000268'])
  expect(splitNumbers('1，2,3、4')).toEqual(['1', '2', '3', '4'])
})
