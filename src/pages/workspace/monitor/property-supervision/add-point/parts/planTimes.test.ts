import { expect, test } from 'vitest'
import { timesToSend, withDay } from './planTimes'

const plan = { startTime: '2024-06-01 08:30:15', endTime: '2024-06-30 18:00' }

test.each([
  ['a start within the plan leaves its end alone', 'startTime', '2024-06-30', '2024-06-30 00:00', '2024-06-30 18:00'],
  ['a start after the end takes that along', 'startTime', '2024-07-02', '2024-07-02 00:00', '2024-07-02 23:59'],
  ['an end before the start takes that along', 'endTime', '2024-05-31', '2024-05-31 00:00', '2024-05-31 23:59'],
  ['an end on the first day leaves the hours of the start', 'endTime', '2024-06-01', '2024-06-01 08:30', '2024-06-01 23:59'],
] as const)('%s', (_name, end, day, startTime, endTime) => {
  expect(timesToSend(withDay(plan, end, day))).toEqual({ startTime, endTime })
})
