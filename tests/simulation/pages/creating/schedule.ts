/*
 * Saves schedules through the schedule form and recognizes them by title; members, type, place and
 * the hour from 10:00 to 11:00 stay fixed.
 */
import { schedules } from '../../../../backend/records/teamwork/schedules'
import ScheduleForm from '@/pages/workspace/teamwork/schedule/create.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const memberList = [{ phone: '13800000001', name: '沈嘉宁' }]

export default creates({
  ...realPage(ScheduleForm, { changes: /schedule\/(add|modify|del)$/ }),
  records: schedules,
  textOf: ({ title }) => title,
  // Changes the description, which the form code here doesn't fill in, so the title still
  // identifies the record.
  shared: (record) => (record.desc = '东门见'),
  fill: ({ form }) =>
    Object.assign(form, { memberList, type: 1, place: '东门', startDate: '2027-06-17 10:00', endDate: '2027-06-17 11:00' }),
  type: ({ form }, text) => (form.title = text),
  send: ({ submit }) => submit(),
})
