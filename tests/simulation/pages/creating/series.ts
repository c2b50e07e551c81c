/*
 * Simulates creating a repeating schedule through the create page. One save can store several
 * schedules with the same `seriesCode`, so `textOf` reports the title for the first stored one and
 * `false` for the others.
 */
import { schedules } from '../../../../backend/records/teamwork/schedules'
import ScheduleForm from '@/pages/workspace/teamwork/schedule/create.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const memberList = [{ phone: '13800000001', name: '沈嘉宁' }]
const repeat = { repeatType: 2, repeatFrequency: 1, repeatValueList: [4], endRepeatDate: '2027-07-10 23:59:59' }

export default creates({
  ...realPage(ScheduleForm, { changes: /schedule\/(add|modify|del)$/ }),
  records: schedules,
  // Only the first schedule of each series counts.
  textOf: ({ title, code, seriesCode }) => schedules.find((other) => other.seriesCode === seriesCode)?.code === code && title,
  shared: (record) => (record.desc = '东门见'),
  // `Object.assign` copies references, so every filled form shares the same `memberList` and
  // `repeat` objects with this module.
  fill: ({ form }) =>
    Object.assign(form, { memberList, type: 1, place: '东门', startDate: '2027-06-17 10:00', endDate: '2027-06-17 11:00', repeat }),
  type: ({ form }, text) => (form.title = text),
  send: ({ submit }) => submit(),
})
