/*
 * Notes a decision under a number and finds it by text, since the keys are turned into texts.
 */
import { expect, test } from 'vitest'
import { askedNow, canBeDecided, mayBeOld, noteDecided } from './decisions'

test('an application is recognised by its code, which may be a number or a text', () => {
  const asked = askedNow()
  noteDecided(5001 as unknown as string)
  expect([canBeDecided('5001', asked), mayBeOld('5001', asked)]).toEqual([false, true])
})
