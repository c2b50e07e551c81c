/*
 * Checks the way of a schedule from the server's data through the form to the data that is saved,
 * and the faults and merges in between. Most cases pass a partial schedule through `loaded`, so
 * the groups they leave out are blank ones from `newSchedule`. The expected values therefore show
 * both what a case sets and what the form adds or drops.
 */
import { expect, test } from 'vitest'
import type { SubjectSchedule } from '@/common/api/poll'
import { mergeLoaded } from '@/mixins/saving/mergeLoaded'
import { faultOf, getSubjectScheduleForm, newItem, newSchedule, newTime, readSchedule, scheduleRules, textOfTemplate } from './scheduleForm'

const loaded = (schedule: object) => readSchedule(schedule as SubjectSchedule)

test('a new schedule sends no groups', () => {
  // Each group of a new schedule holds only blank values, so `isEmpty` drops them all.
  expect(getSubjectScheduleForm(newSchedule(), 'VS1')).toEqual({ scheduleSwitch: true, modeType: 1, scheduleText: '', subjectCode: 'VS1' })
})

test('a group from the server replaces the blank group, unless it is null', () => {
  // Blanks fill whole groups only: `site` gets no `dataTimeList`, and the empty `otherList` gets
  // no blank item.
  const schedule = loaded({ scheduleSwitch: false, notice: null, site: { desc: '门岗' }, otherList: [] })
  expect(schedule).toEqual({ ...newSchedule(), scheduleSwitch: false, site: { desc: '门岗' }, otherList: [] })
})

test('groups are sent complete, also in text mode, together with fields that the app does not know', () => {
  // One end time is enough to keep `offlineVote`, including its blank first entry. The color 0
  // counts as a value, but a remark of one space counts as empty and is dropped.
  const written = {
    modeType: 2,
    scheduleText: ' ',
    offlineVote: { dataTimeList: [newTime(), { ...newTime(), endTime: '09:00' }], desc: '' },
    theme: { color: 0 },
    remark: ' ',
  }
  const { remark, ...sent } = written
  expect(remark).toBe(' ')
  expect(getSubjectScheduleForm(loaded(written), 'VS1')).toEqual({ scheduleSwitch: true, subjectCode: 'VS1', ...sent })
})

test('null values from the server are sent back as blank texts; missing fields stay missing', () => {
  const [time, item] = [{ ...newTime(), startDate: '5-1' }, newItem()]
  const written = {
    notice: { startDate: '5-1', place: '' },
    site: { dataTimeList: [time, newTime()], desc: '' },
    otherList: [item, { title: '停车' }],
  }
  // The reviver turns each empty string into null, at any depth, and `loaded` has to undo this.
  const asNull = JSON.parse(JSON.stringify(written), (_, value) => value || null)
  expect(getSubjectScheduleForm(loaded(asNull), 'VS1')).toMatchObject(written)
  expect(loaded({ notice: { place: '' } }).notice).toEqual({ place: '' })
})

/**
 * The blank first entry shows that the search for a fault goes on to later entries.
 */
const hours = (startTime: string, endTime: string) => ({ dataTimeList: [newTime(), { ...newTime(), startTime, endTime }] })

test.each([
  ['times in order, equal or missing', { site: hours('09:00', '09:00'), offlineVote: hours('09:00', ''), notice: null }, undefined],
  ['a vote by phone', { callVote: { startDate: '2027-06-16 09:00', endDate: '2027-06-15 18:00' } }, '电话投票：结束时间不能早于开始时间'],
  ['the hours at a stand', { site: hours('14:00', '12:00') }, '固定点：结束时间不能早于开始时间'],
  ['hours in text mode', { modeType: 2, scheduleText: '收票', site: hours('14:00', '12:00') }, undefined],
  ['hours of a schedule that is off', { scheduleSwitch: false, site: hours('14:00', '12:00') }, undefined],
])('an end before its start is refused where the user sees it: %s', (_name, schedule, said) => {
  expect(faultOf(loaded(schedule))).toBe(said)
})

test('the template replaces the whole text', () => {
  // The old text must not show up in the result: `textOfTemplate` sets `modeType` to 1, so the
  // text is built from the groups.
  const schedule = loaded({ modeType: 2, scheduleText: '旧', sealBox: { place: '大厅<br>东侧' } })
  expect(textOfTemplate(schedule)).toBe('封箱\n地点：大厅\n东侧；\n\n\n')
})

test('entries of two users are both kept, and edited entries keep their place', () => {
  const [item, day] = [
    (title: string, content = '') => ({ title, content }),
    (startDate: string, endTime = '') => ({ ...newTime(), startDate, endTime }),
  ]
  const schedule = (days: ReturnType<typeof day>[], otherList: ReturnType<typeof item>[]) =>
    loaded({ site: { dataTimeList: days, desc: '门岗' }, otherList })
  // `before` is the state both users started from, `form` holds this user's edits and `now` the
  // colleague's.
  const before = schedule([day('5-1'), day('5-2')], [item('停车'), item('电梯')])
  const form = schedule([day('5-1', '12:00'), day('5-2')], [item('停车', '东区'), item('电梯'), newItem()])
  const now = schedule([day('5-1'), day('5-2'), day('5-3')], [item('停车'), item('电梯'), item('', '同事写的')])
  // Changes `form` in place. The rules compare list entries by content, so the colleague's new
  // entries join the list, and this user's blank item stays last.
  mergeLoaded(form, before, now, { mergeRules: scheduleRules })
  expect(form).toEqual(
    schedule([day('5-1', '12:00'), day('5-2'), day('5-3')], [item('停车', '东区'), item('电梯'), item('', '同事写的'), newItem()]),
  )
})
