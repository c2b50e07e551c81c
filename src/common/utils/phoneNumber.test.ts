import { expect, it } from 'vitest'
import { splitNumbers } from './phoneNumber'

it('numbers of one field: empty pieces are dropped', () => {
  expect(splitNumbers('/13800000001// /0571-88000268/')).toEqual(['13800000001', '0571-88000268'])
})
