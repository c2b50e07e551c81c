/*
 * Tests schedules, repeat rules and the cars taken for schedules. The repeat rules are tested
 * directly with fixed dates, while the endpoint tests place their schedules from the Monday of the
 * current week. Each test starts with fresh records and the default user, so a test may end while
 * another user is logged in.
 */
import dayjs from 'dayjs'
import { beforeEach, expect, it } from 'vitest'
import type { ScheduleDay, ScheduleEntry, WorkSchedule } from '@/common/api/schedules'
import { repeatedDays } from '../../records/teamwork/schedules'
import { call, codeOf, get, login, post, reset } from '../../testing/calls'

beforeEach(async () => {
  await reset()
  await login()
})

/**
 * In dayjs, Sunday is day 0. Adding 6 modulo 7 gives the days since Monday: Wednesday gives 9 % 7
 * = 2, and Sunday gives 6, so Sunday still belongs to the week that began six days before.
 */
const monday = dayjs().subtract((dayjs().day() + 6) % 7, 'day')
async function week(offset = 0, scope = 1): Promise<ScheduleDay[]> {
  // Week 0 covers days 0 to 6 from that Monday, and week 1 covers days 7 to 13.
  const [first, last] = [offset * 7, offset * 7 + 6].map((days) => monday.add(days, 'day').format('YYYY-MM-DD'))
  return post('/teamwork/tk/work/schedule/list', {
    groupCodeList: [],
    startDate: `${first} 00:00:00`,
    endDate: `${last} 23:59:59`,
    scope,
    searchKey: '',
  })
}
/**
 * A schedule appears once for each day it covers, so the tests that count entries use schedules
 * within one day.
 */
const entries = async (offset = 0) => (await week(offset)).flatMap(({ workScheduleList }) => workScheduleList!)
/**
 * Gives one number for each of three weeks, starting with the current one. [1, 0, 0] means that
 * the title occurs only this week.
 */
const counts = async (title: string) =>
  Promise.all([0, 1, 2].map(async (offset) => (await entries(offset)).filter((entry) => entry.title === title).length))

const me = { phone: '13800000001', name: '沈嘉宁' }
/**
 * Gives a valid schedule from 20:00 to 21:30 this Monday, visible to others. Each test replaces
 * only the fields it's about.
 */
const schedule = (given: Partial<WorkSchedule>): WorkSchedule => ({
  title: '夜间巡查',
  place: '北门',
  memberList: [me],
  desc: '',
  type: 2,
  visibilityRequest: { type: 1 },
  startDate: monday.format('YYYY-MM-DD 20:00:00'),
  endDate: monday.format('YYYY-MM-DD 21:30:00'),
  ...given,
})

// 2025-12-30 is a Tuesday, and weekdays count from 1 for Monday to 7 for Sunday, so [2, 7] gives
// that Tuesday, Sunday 4 January and Tuesday 6 January. With every second week, the next Tuesday
// would be 13 January, after the end. Workdays leave out only Saturday and Sunday, so 1 January
// stays in.
it.each([
  ['daily', { repeatType: 1, repeatFrequency: 3, repeatValueList: [] }, ['2025-12-30', '2026-01-02', '2026-01-05', '2026-01-08']],
  ['weekly', { repeatType: 2, repeatFrequency: 1, repeatValueList: [2, 7] }, ['2025-12-30', '2026-01-04', '2026-01-06']],
  ['every second week', { repeatType: 2, repeatFrequency: 2, repeatValueList: [2] }, ['2025-12-30']],
  [
    'workdays',
    { repeatType: 5, repeatFrequency: 1, repeatValueList: [] },
    ['2025-12-30', '2025-12-31', '2026-01-01', '2026-01-02', '2026-01-05', '2026-01-06', '2026-01-07', '2026-01-08'],
  ],
])('repeats %s', (_name, rule, days) =>
  expect(repeatedDays('2025-12-30 09:00', { ...rule, endRepeatDate: '2026-01-08 23:00:00' })).toEqual(days),
)

it('repeats until its end, however far away', () => {
  // The end is at 08:00 and the schedule starts at 09:00, yet the last day still counts: the end
  // is compared by day, not by time.
  const yearly = { repeatType: 4, repeatFrequency: 1, repeatValueList: [], endRepeatDate: '2028-12-30 08:00:00' }
  expect(repeatedDays('2025-12-30 09:00', yearly)).toEqual(['2025-12-30', '2026-12-30', '2027-12-30', '2028-12-30'])
})

it('changes and deletes a part of a series', async () => {
  // Day 20 is the Sunday of the third week, so the series has three Mondays, on days 0, 7 and 14.
  const repeatRequest = {
    repeatType: 2,
    repeatFrequency: 1,
    repeatValueList: [1],
    endRepeatDate: monday.add(20, 'day').format('YYYY-MM-DD 23:00:00'),
  }
  await post('/teamwork/tk/work/schedule/add', schedule({ repeatRequest }))
  expect(await counts('夜间巡查')).toEqual([1, 1, 1])
  const second = (await entries(1)).find(({ title }) => title === '夜间巡查')!
  const moved = monday.add(7, 'day').format('YYYY-MM-DD')
  // Type 2 changes the chosen schedule and the later ones of its series, so the first week keeps
  // the old title.
  await post(
    '/teamwork/tk/work/schedule/modify',
    schedule({ code: second.code, title: '晨间巡查', modifyType: 2, startDate: `${moved} 07:00:00`, endDate: `${moved} 08:00:00` }),
  )
  expect([await counts('夜间巡查'), await counts('晨间巡查')]).toEqual([
    [1, 0, 0],
    [0, 1, 1],
  ])
  const third = (await entries(2)).find(({ title }) => title === '晨间巡查')!
  // The third schedule gets the new times although only the second was sent. Each one moves by the
  // same 13 hours, from 20:00 back to 07:00, and lasts 60 minutes instead of 90.
  expect([third.startDateText, third.endDateText]).toEqual(['07:00', '08:00'])
  // Type 1 deletes only the chosen schedule, so the third one stays.
  await post('/teamwork/tk/work/schedule/del', { code: second.code, delType: 1 })
  expect(await counts('晨间巡查')).toEqual([0, 0, 1])
  // An end at 19:00 lies before the start at 20:00, so the schedule is refused.
  expect(await codeOf('/teamwork/tk/work/schedule/add', schedule({ endDate: monday.format('YYYY-MM-DD 19:00:00') }))).not.toBe('0000')
})

it('gives a car to one person at a time, up to the statistics', async () => {
  const code: string = await post('/teamwork/tk/work/schedule/add', schedule({}))
  // The first flag offers taking a car and the second offers giving it back. They swap when the
  // car is taken and again when it's returned.
  const flags = async () => {
    const { useCarBtnFlag, returnCarBtnFlag }: ScheduleEntry = (await entries()).find((entry) => entry.code === code)!
    return [useCarBtnFlag, returnCarBtnFlag]
  }
  const cars = await post('/teamwork/tk/car/list', { plateCode: '' })
  // Picks one car that is free and one that somebody already has. In this list, `useFlag` is true
  // for a free car.
  const [free, held] = [true, false].map((useFlag) => cars.find((car: { useFlag: boolean }) => car.useFlag === useFlag).plateCode)
  const use = { scheduleCode: code, carType: 1, imageList: [] }
  expect(await codeOf('/teamwork/tk/schedule/car/use', { ...use, plateCode: held })).not.toBe('0000')
  await login('13800000005')
  // The car is free, but this user doesn't take part in the schedule.
  expect(await codeOf('/teamwork/tk/schedule/car/use', { ...use, plateCode: free })).not.toBe('0000')
  await login()
  await post('/teamwork/tk/schedule/car/use', { ...use, plateCode: free })
  expect(await flags()).toEqual([false, true])
  await post('/teamwork/tk/schedule/car/return', { scheduleCode: code, useKilometers: 18, imageList: [] })
  expect(await flags()).toEqual([true, false])
  const [own] = await get('/teamwork/tk/schedule/car/list', { scheduleCode: code, type: 1 })
  await post('/teamwork/tk/schedule/car/illegally/deal', {
    code: own.code,
    scheduleCode: code,
    status: 2,
    imageList: [],
    illegallyDate: dayjs().format('YYYY-MM-DD HH:mm'),
  })
  // The violation was recorded on the car's use, and the schedule's entry has to show it too.
  expect((await entries()).find((entry) => entry.code === code)!.illegallyStatus).toBe(2)

  await post('/teamwork/tk/schedule/car/use', { ...use, plateCode: free })
  // The car is still out when its schedule is deleted, so the deletion has to free it.
  await post('/teamwork/tk/work/schedule/del', { code, delType: 1 })
  expect(await post('/teamwork/tk/car/list', { plateCode: '' })).toContainEqual(expect.objectContaining({ plateCode: free, useFlag: true }))
})

it('hides private records from other users, and lets no other user change them', async () => {
  const log = 'NR3001'
  const code: string = await post('/teamwork/tk/work/schedule/add', schedule({ visibilityRequest: { type: 2 }, nodeContentCode: log }))
  const plateCode = '浙A·D36917'
  const use = { scheduleCode: code, plateCode, carType: 2, imageList: [] }
  await post('/teamwork/tk/schedule/car/use', use)
  const shown = async () => {
    const days = { startDate: dayjs().format('YYYY-MM-DD 00:00:00'), endDate: dayjs().format('YYYY-MM-DD 23:59:59') }
    const logs = await post('/teamwork/tk/node/content/page', { search: '', scope: 1, pageNo: 1, pageSize: 99 })
    const uses = await post('/teamwork/tk/car/use/page', { ...days, plateCode, pageNo: 1, pageSize: 99 })
    // Splitting a text at a title that occurs n times gives n + 1 pieces, so this counts the title
    // over all three replies. The creator finds it three times: in the week, at the linked log and
    // in the use of the car.
    return JSON.stringify([await week(), logs, uses]).split('夜间巡查').length - 1
  }
  expect(await shown()).toBe(3)

  await login('13800000005')
  expect(await shown()).toBe(0)
  // Each of these calls reaches the private schedule by another way, including through a log and a
  // car. The set of messages has a single member only if all of them are refused for the same
  // reason.
  const refused = [
    await call('GET', `/teamwork/tk/work/schedule/detail?code=${code}`),
    await call('GET', `/teamwork/tk/schedule/visibility/get?code=${code}`),
    await call('POST', '/teamwork/tk/work/schedule/modify', schedule({ code })),
    await call('POST', '/teamwork/tk/schedule/node/relate', { scheduleCode: code, nodeCodeList: ['XM2001-2-1'] }),
    await call('POST', '/teamwork/tk/content/schedule/relate/add', { code: log, scheduleCodeList: [code] }),
    await call('POST', '/teamwork/tk/schedule/car/use', use),
  ]
  expect(new Set(refused.map(({ reply }) => reply.msg))).toEqual(new Set(['该日程未对您公开']))
})

it('lets those who take part change a schedule, but not who sees it', async () => {
  const memberList = [me, { phone: '13800000005', name: '顾明远' }]
  const code: string = await post('/teamwork/tk/work/schedule/add', schedule({ memberList, visibilityRequest: { type: 2 } }))
  await login('13800000005')
  // This call sends the default visibility, type 1. The schedule must keep type 2, because this
  // user didn't create it, while the new title is stored.
  await post('/teamwork/tk/work/schedule/modify', schedule({ code, memberList, title: '晨间巡查' }))
  expect(await get('/teamwork/tk/work/schedule/detail', { code })).toMatchObject({ title: '晨间巡查', visibility: { type: 2 } })
})

it('a user who still has its car sees a private schedule until the car is back', async () => {
  const colleague = { phone: '13800000005', name: '顾明远' }
  const secret = { visibilityRequest: { type: 2 } }
  const code: string = await post('/teamwork/tk/work/schedule/add', schedule({ ...secret, memberList: [me, colleague] }))
  await login(colleague.phone)
  await post('/teamwork/tk/schedule/car/use', { scheduleCode: code, plateCode: '浙A·D36917', carType: 2, imageList: [] })
  await login()
  // The creator sends the default list of people, which removes the colleague while the car is
  // still out.
  await post('/teamwork/tk/work/schedule/modify', schedule({ ...secret, code }))

  await login(colleague.phone)
  const detail = `/teamwork/tk/work/schedule/detail?code=${code}`
  // Checks the list and the detail together, because both have to make the exception for the car.
  const shown = async () => [(await entries()).some((entry) => entry.code === code), (await call('GET', detail)).reply.code]
  expect(await shown()).toEqual([true, '0000'])
  // Returning the car ends the exception, so the same two reads now hide the schedule.
  await post('/teamwork/tk/schedule/car/return', { scheduleCode: code, useKilometers: 18, imageList: [] })
  expect(await shown()).toEqual([false, '9999'])
})
