import { expect, test } from 'vitest'
import { matchesSearch } from './matchesSearch'

test.each([
  ['Li Ming ', true],
  [' 0517', true],
  ['  ', true],
  ['LiMing', false],
  ['沈', false],
])('searching for "%s" among name and phone', (search, isFound) => {
  expect(matchesSearch(search, 'Li Ming', null, '13800000517')).toBe(isFound)
})
