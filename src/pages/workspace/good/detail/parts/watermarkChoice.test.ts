// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { watermarkTime } from '@/common/camera/watermark'
import { keepChoice, usualChoice } from './watermarkChoice'

test.each([
  ['the day on which they are taken', {}, '2027-06-17'],
  ['the day that was chosen', { date: '2027-06-12' }, '2027-06-12'],
])('photos that are taken later show %s', (_which, chosen, day) => {
  keepChoice('GO3001', { ...usualChoice('GO3001'), ...chosen })
  // An empty `chosen` keeps the usual choice, so the day comes from the photo. A chosen date
  // replaces the day but leaves the time at 08:00.
  expect(watermarkTime('eval', new Date('2027-06-17T08:00'))).toEqual(new Date(`${day}T08:00`))
})
