/*
 * Sets the clock a day forward and back again, expecting `date(0)` to follow each time.
 */
import { expect, it, vi } from 'vitest'
import { date } from './time'

it('dates count from the present day, also after midnight and when the clock is set back', () => {
  for (const today of ['2027-06-16', '2027-06-17', '2027-06-16']) {
    vi.setSystemTime(`${today}T12:00`)
    expect(date(0)).toBe(today)
  }
})
