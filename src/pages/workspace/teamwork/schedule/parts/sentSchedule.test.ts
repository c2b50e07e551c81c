// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { blankSchedule } from './scheduleForm'
import { isUntouched } from './sentSchedule'

const sent = { ...blankSchedule(), type: 2, desc: '带钥匙', startDate: '2027-01-05 09:00', endDate: '2027-01-05 10:00' }
const saved = { title: '', place: '', type: 2, typeText: '外勤', desc: '带钥匙', startDate: sent.startDate, endDate: sent.endDate }
const car = { plateCode: '浙A12345', carType: 2, useImage: [] }

test.each([
  ['is as it was sent', {}, true],
  ['is a later day of its series', { startDate: '2027-01-12 09:00' }, true],
  ['begins at another time', { startDate: '2027-01-05 08:30' }, false],
  ['has other notes', { desc: null }, false],
  ['is of another type', { type: 1 }, false],
  ['has a car', { carUseRequest: car }, false],
  ['belongs to a project', { projectList: [{ code: 'XM1', title: '', processList: [] }] }, false],
])('a schedule that %s', (_what, given, isSame) => {
  expect(isUntouched({ ...saved, ...given }, sent)).toBe(isSame)
})
