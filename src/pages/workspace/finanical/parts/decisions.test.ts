import { expect, test } from 'vitest'
import { askedNow, canBeDecided, mayBeOld, noteDecided } from './decisions'

test('an application of the list is the one of the address, though its code is a number there', () => {
  const asked = askedNow()
  noteDecided(5001 as unknown as string)
  expect([canBeDecided('5001', asked), mayBeOld('5001', asked)]).toEqual([false, true])
})
