// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { blankSchedule, isKeptAs } from './scheduleForm'

const sent = { ...blankSchedule(), type: 2, desc: '带钥匙', startDate: '2027-01-05 09:00', endDate: '2027-01-05 10:00' }
const kept = { title: '', place: '', type: 2, typeText: '外勤', desc: '带钥匙', startDate: sent.startDate, endDate: sent.endDate }

// Each row overrides fields of `kept`. 12 January still counts as the same schedule because its
// time stays 09:00, while 08:30 on the original day doesn't. The car row fails because `sent` uses
// no car.
test.each([
  ['is the one that was sent', {}, true],
  ['is a later day of its series', { startDate: '2027-01-12 09:00' }, true],
  ['begins at another time', { startDate: '2027-01-05 08:30' }, false],
  ['has the notes of an earlier try', { desc: null }, false],
  ['is of another type', { type: 1 }, false],
  ['has a car', { carUseRequest: { plateCode: '浙A12345', carType: 2, useImage: [] } }, false],
])('a schedule that looks alike %s', (_what, given, isSame) => {
  expect(isKeptAs({ ...kept, ...given }, sent)).toBe(isSame)
})
