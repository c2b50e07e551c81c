import { expect, test } from 'vitest'
import { notePersonSwitch, samePerson } from './session'

test('work begun before or during a refused switch goes on until the next switch', () => {
  const before = samePerson()
  const takeBack = notePersonSwitch()
  const during = samePerson()
  expect([before(), during()]).toEqual([false, true])
  takeBack()
  expect([before(), during()]).toEqual([true, true])
  notePersonSwitch()
  expect([before(), during(), samePerson()()]).toEqual([false, false, true])
})
