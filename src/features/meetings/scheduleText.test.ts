/*
 * Compares whole schedule texts, character by character, for each kind of group, then checks the
 * free text, the switch and the test for emptiness. The sample builders fill in what a case leaves
 * out, so each case shows only the fields that shape its text.
 */
import { expect, it } from 'vitest'
import type { SubjectSchedule } from '@/common/api/poll'
import { getSubjectScheduleText, isEmpty } from './scheduleText'

/**
 * By default the schedule is published and its text comes from the groups; `given` is spread last,
 * so a case can override both.
 */
const schedule = (given: Partial<SubjectSchedule>): SubjectSchedule => ({ scheduleSwitch: true, modeType: 1, scheduleText: '', ...given })
const time = (startDate: string, endDate: string, startTime = '', endTime = '') => ({ startDate, endDate, startTime, endTime })
/**
 * One entry for each wording: a day with hours, a day whose missing end time makes it a whole day,
 * a range with daily hours, and a range without hours, which gets no suffix.
 */
const visits = [
  time('2024-05-10', '2024-05-10', '09:00', '12:00'),
  time('2024-05-11', '2024-05-11', '09:00'),
  time('2024-05-12', '2024-05-14', '14:00', '17:00'),
  time('2024-05-15', '2024-05-16'),
]

// Line feeds at the end are part of the result and differ by group: the count ends with one only
// if it has a place, and a list of further items adds one even if its items are blank. An empty
// entry beside a filled one has two equal, empty dates and so reads as a whole day, while a list
// of only empty entries vanishes.
it.each<[string, Partial<SubjectSchedule>, string]>([
  ['a notice that has no end', { notice: { startDate: '2024-05-01 09:00', place: ' ' } }, '公告\n时间：2024-05-01 09:00～；\n\n'],
  ['the sealing of the box', { sealBox: { date: '2024-05-02 08:30', place: '门岗' } }, '封箱\n时间：2024-05-02 08:30；地点：门岗；\n\n'],
  [
    'votes online and by phone',
    { onlineVote: { startDate: '5日', endDate: '9日', desc: '扫码\n投票' }, callVote: { desc: '请接听' } },
    '网络投票\n时间：5日～9日\n扫码\n投票；\n\n电话投票\n请接听；\n\n',
  ],
  [
    'visits at the door',
    { offlineVote: { dataTimeList: visits, desc: '请在家等候' } },
    '上门投票\n时间：2024-05-10的09:00到12:00；2024-05-11整天；2024-05-12～2024-05-14每天的14:00到17:00；2024-05-15～2024-05-16；\n请在家等候；\n\n',
  ],
  ['a blank entry between others', { site: { dataTimeList: [time('3日', '4日'), {}] } }, '固定点\n时间：3日～4日；整天；\n\n'],
  ['a description without times', { site: { dataTimeList: [time('', ' ')], desc: '东门岗亭' } }, '东门岗亭；\n\n'],
  ['the count', { vocalingTicket: { dateTime: '9日', place: '议事厅' } }, '唱票\n时间：9日；地点：议事厅；\n'],
  ['the count without a place', { vocalingTicket: { dateTime: '9日' } }, '唱票\n时间：9日；'],
  ['further items', { otherList: [{ title: '咨询' }, { title: '', content: ' ' }] }, '\n咨询\n\n'],
  ['a blank further item', { otherList: [{ title: '', content: '' }] }, '\n'],
  ['nothing', { notice: null, offlineVote: { dataTimeList: [{}], desc: '' }, otherList: [] }, ''],
])('words %s', (_, given, text) => {
  expect(getSubjectScheduleText(schedule(given))).toBe(text)
})

it('takes the free text in text mode, and nothing while the schedule is not published', () => {
  // The notice is filled in to show that text mode ignores the groups.
  const free = schedule({ modeType: 2, scheduleText: '一\n二', notice: { place: '大厅' } })
  expect(getSubjectScheduleText(free, '<br>')).toBe('一<br>二')
  expect(getSubjectScheduleText({ ...free, scheduleSwitch: false })).toBe('')
  expect(getSubjectScheduleText(undefined)).toBe('')
})

it('a group is empty if all its nested values are empty; 0 and false are values', () => {
  expect([null, ' ', [], { list: [{ title: '' }, []] }].map(isEmpty)).toEqual([true, true, true, true])
  // One filled title deep in a list is enough to make the whole group count as filled.
  expect([0, false, { list: [{ title: '' }, { title: 'a' }] }].map(isEmpty)).toEqual([false, false, false])
})
