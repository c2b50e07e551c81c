import { expect, it } from 'vitest'
import { joinNumbers, splitNumbers } from './phoneNumber'

it('numbers of one field: empty pieces are dropped, repeats told once', () => {
  expect(splitNumbers('/13800000001// /0571-88000268/')).toEqual(['13800000001', '0571-88000268'])
  expect(joinNumbers(['13800000001', '', '0571-88000268', '13800000001'])).toBe('13800000001/0571-88000268')
})
