/*
 * Checks that addresses survive being built and read back, and that relative ones resolve against
 * the calling page. Values come back as texts, and null or undefined ones are left out.
 */
import { expect, test } from 'vitest'
import { buildAddress, readAddress } from './address'

test('values arrive as they were sent', () => {
  const values = { name: '3幢 A&B=C', link: 'https://a.cn/?x=1&y=%20+', empty: '', none: null, missing: undefined, no: false, zero: 0 }
  expect(readAddress(buildAddress('/pages/a', values)).query).toEqual({
    name: '3幢 A&B=C',
    link: 'https://a.cn/?x=1&y=%20+',
    empty: '',
    no: 'false',
    zero: '0',
  })
  expect(buildAddress('/pages/a', { none: null })).toBe('/pages/a')
  expect(buildAddress('/pages/a?type=1', { id: 2 })).toBe('/pages/a?type=1&id=2')
})

// Only the first "?" and the first "=" cut. '100%' can't be decoded and stays, "+" remains a plus,
// and '%2525' is decoded once.
test.each([
  ['a?b=c?d=e&f', { b: 'c?d=e', f: '' }],
  ['a?rate=100%&sum=1+1', { rate: '100%', sum: '1+1' }],
  ['a?twice=%2525', { twice: '%25' }],
])('raw addresses from servers: %s', (address, query) => {
  expect(readAddress(address).query).toEqual(query)
})

// The caller's last step, `indexbox`, is dropped first; '..' then removes `process` as well.
test.each([
  ['/pages/user/info', 'pages/user/info'],
  ['create', 'pages/workspace/process/create'],
  ['./create?id=1', 'pages/workspace/process/create'],
  ['../sms/index', 'pages/workspace/sms/index'],
  ['pages/user/info', 'pages/workspace/process/pages/user/info'],
])('%s counts from the calling page, unless it begins with "/"', (address, route) => {
  expect(readAddress(address, 'pages/workspace/process/indexbox').route).toBe(route)
})
