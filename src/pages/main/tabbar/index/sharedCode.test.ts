/*
 * Checks that sharedCodeIn cuts after the first marker and wants some text in front of it.
 */
import { expect, test } from 'vitest'
import { sharedCodeIn } from './sharedCode'

test.each([
  ['邀请您参与小区活动vexa//AB12', 'AB12'],
  ['邀请vexa//AB12vexa//', 'AB12vexa//'],
  ['vexa//AB12', undefined],
  ['一段普通的文字', undefined],
  ['', undefined],
])('the clipboard text "%s" holds the code %s', (text, code) => {
  expect(sharedCodeIn(text)).toBe(code)
})
