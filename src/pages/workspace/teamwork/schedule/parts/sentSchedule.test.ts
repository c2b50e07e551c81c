// @vitest-environment jsdom
import { reactive } from 'vue'
import { expect, test, vi } from 'vitest'
import { listWorkSchedules } from '@/common/api/schedules'
import { type Attempt, mayBeCorrected } from '@/mixins/saving/attempts'
import { settle } from '@/runtime/testing/openPage'
import { blankSchedule, faultOf, type ScheduleForm, scheduleToEdit, scheduleToSend } from './scheduleForm'
import { isUntouched, useScheduleLookUp } from './sentSchedule'

// Vitest hoists this call above the imports, so `sentSchedule` gets the mocked requests as well.
vi.mock('@/common/api/schedules')

const sent = { ...blankSchedule(), type: 2, desc: '带钥匙', startDate: '2027-01-05 09:00', endDate: '2027-01-05 10:00' }
const saved = { title: '', place: '', type: 2, typeText: '外勤', desc: '带钥匙', startDate: sent.startDate, endDate: sent.endDate }
const car = { plateCode: '浙A12345', carType: 2, useImage: [] }

// Each row overrides fields of `saved`, and '3001' is passed as the log's code. The numeric 3001
// in the reply has to match that string, while 3002 counts as a log added later.
test.each([
  ['is as it was sent', {}, true],
  ['is a later day of its series', { startDate: '2027-01-12 09:00' }, true],
  ['begins at another time', { startDate: '2027-01-05 08:30' }, false],
  ['has other notes', { desc: null }, false],
  ['is of another type', { type: 1 }, false],
  ['has a car', { carUseRequest: car }, false],
  ['has the log for which it was made', { contentList: [{ code: 3001 }] }, true],
  ['has another log', { contentList: [{ code: 3002 }] }, false],
  ['belongs to a project', { projectList: [{ code: 'XM1', title: '', processList: [] }] }, false],
])('a schedule that %s', (_what, given, isSame) => {
  expect(isUntouched({ ...saved, ...given } as never, sent, '3001')).toBe(isSame)
})

// 08:00 on 5 January is before the start at 09:00 but on the same day, so it passes. The result is
// then false, not undefined, because it comes from `usesCar`.
test.each([
  ['2027-01-04 18:00', '结束重复时间不能早于开始时间'],
  ['2027-01-05 08:00', false],
])('a series from 5 January that repeats until %s', (endRepeatDate, said) => {
  const repeat = { repeatType: 1, repeatFrequency: 1, repeatValueList: [], endRepeatDate }
  expect(faultOf({ ...sent, title: '巡查', place: '东门', memberList: [{ phone: '1', name: '沈嘉宁' }], repeat })).toBe(said)
})

// The null type makes `scheduleToEdit` return an undefined scope, which overwrites the blank
// form's `everybody`. The fallback in `scheduleToSend` has to restore it.
test('a schedule whose scope has no type is sent as visible to all', () => {
  const form = { ...blankSchedule(), ...scheduleToEdit({ ...saved, visibility: { type: null, tagList: null } } as never) }
  expect(scheduleToSend(form).visibilityRequest).toEqual({ type: 1 })
})

test('a later day of a series is not taken for its correction', async () => {
  // 5 January 2027 is a Tuesday, day 2 of the rule. The look-up period runs two weeks from there,
  // to 19 January.
  const first: ScheduleForm = {
    ...sent,
    title: '巡查',
    place: '东门',
    repeat: { repeatType: 2, repeatFrequency: 1, repeatValueList: [2], endRepeatDate: '2027-02-01 10:00' },
  }
  const attempt = (form: ScheduleForm, given?: Partial<Attempt<ScheduleForm>>): [ScheduleForm, Attempt<ScheduleForm>] => [
    form,
    { typed: form, sent: form, isPending: true, earlier: [], since: Infinity, ...given },
  ]
  // Gives each code a day of its own with otherwise identical entries. As `batchFlag` is set, new
  // codes that arrive in one reply are noted as one series under the first code.
  const days = (...codes: string[]) =>
    vi.mocked(listWorkSchedules).mockResolvedValue({
      data: codes.map((code) => ({
        workScheduleList: [{ code, title: '巡查', place: '东门', endDateValue: '2027-01-05 10:00', memberNameList: [], batchFlag: true }],
      })),
    } as never)
  days('RC1', 'RC2')
  const form = reactive(blankSchedule())
  const lookUp = useScheduleLookUp(form)
  // Setting the start triggers the watcher, which loads the earlier list with RC1 and RC2.
  // `settle` has to finish before the mock gets its longer list, or there would be nothing older
  // to compare with.
  Object.assign(form, first)
  await settle()
  days('RC1', 'RC2', 'RC3', 'RC4')
  const earlier = attempt(first)
  // RC3 and RC4 are both new, but RC4 is noted under RC3, so a single schedule is found.
  expect(await lookUp(...earlier)).toMatchObject({ code: 'RC3' })
  // Only the notes differ, and list entries carry no notes. The look-up can't tell the correction
  // from the first try, so it must reject instead of returning a day of the first series.
  const correction = attempt({ ...first, desc: '不带钥匙' }, { earlier: [earlier[1]], isCorrection: true })
  await expect(lookUp(...correction)).rejects.toBe(mayBeCorrected)
})
