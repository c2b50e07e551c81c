import { expect, test } from 'vitest'
import { isSameVisit } from './sameVisit'

const visit = { result: 101, remark: '出租', code: 'k9001', photos: ['1.png'] }

test('codes may come as numbers', () =>
  expect(isSameVisit(JSON.parse('{ "result": 101, "code": 9001 }'), { result: 101, code: '9001' })).toBe(true))

test.each([
  ['all fields as sent', {}, true],
  ['code stored in capitals', { code: 'K9001' }, true],
  ['no code from the server', { code: null }, true],
  ['no photos from the server', { photos: undefined }, true],
  ['another result', { result: 104 }, false],
  ['a remark that was added since', { remark: '' }, false],
  ['a photo that was added since', { photos: null }, false],
  ['another code', { code: 'K9002' }, false],
])('a visit of the server: %s', (_case, kept, isSame) => expect(isSameVisit({ ...visit, ...kept }, visit)).toBe(isSame))
