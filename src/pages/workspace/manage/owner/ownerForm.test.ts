// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { isSamePerson, newOwner } from './ownerForm'

const sent = { ...newOwner(), name: '程远', phoneNums: ['138 0000 6027', ''] }

test.each([
  ['as sent', ['13800006027'], true],
  ['masked', ['138****6027'], true],
  ['of another person', ['138****6028'], false],
  ['removed by a colleague', [], false],
])('after a lost response a person is recognised by the phone number: %s', (_what, numbers, isSame) => {
  const phoneNums = numbers.map((phoneNum) => ({ phoneNum, auth: false }))
  expect(isSamePerson({ name: '程远', role: 1, phoneNums } as Parameters<typeof isSamePerson>[0], sent)).toBe(isSame)
})
