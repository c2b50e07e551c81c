import { expect, test } from 'vitest'
import { notePersonSwitch, samePerson } from './session'

test('what was begun before a refused switch, or during it, ends with the next one', () => {
  const before = samePerson()
  const takeBack = notePersonSwitch()
  const during = samePerson()
  expect([before(), during()]).toEqual([false, true])
  takeBack()
  expect([before(), during()]).toEqual([true, true])
  notePersonSwitch()
  expect([before(), during(), samePerson()()]).toEqual([false, false, true])
})
