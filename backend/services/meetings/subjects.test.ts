/*
 * Tests the routes around meetings: the list, schedules, counting rules, result locks, trial
 * ballots and notices. The records are reset before each test, so a test may save changes without
 * disturbing the next, while the login is done once for all. Many expectations rest on fixed
 * sample meetings such as VS1001.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { backend, call, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

type Row = Record<string, unknown>

/**
 * The defaults leave the filters open, and the tests count on -1 for page number and size to bring
 * the full list; a single page would spoil the sums.
 */
const list = async (asked: object = {}): Promise<Row[]> =>
  (await post('/poll/manage/subject/page', { status: null, title: '', communityId: null, pageNo: -1, pageSize: -1, ...asked })).data
const detail = (subjectCode: string) => get('/poll/manage/subject/total/detail', { subjectCode })

it('finds meetings by state, name and community, with the number of waiting changes', async () => {
  const all = await list()
  const states = await Promise.all([1, 2, 3, 4, 5, 6, 7].map(async (status) => (await list({ status })).length))
  expect(states.every((count) => count > 0)).toBe(true)
  // The sum shows that no meeting has a state outside 1 to 7 and that none is counted twice.
  expect(states.reduce((sum, count) => sum + count)).toBe(all.length)
  expect((await list({ title: '换届选举', communityId: '3014' })).map(({ code }) => code)).toEqual(['VS1106'])
  // With 18 hours left the day count is 0, as less than a full day remains.
  expect(all.find(({ code }) => code === 'VS1001')).toMatchObject({ hourCountdown: 18, dayCountdown: 0, appointmentCount: 2 })
  expect(all.find(({ code }) => code === 'VS1004')).toMatchObject({
    hourCountdown: 0,
    ownerModifyCount: 3,
    appointmentCount: 0,
  })
})

it('a saved schedule replaces the whole earlier schedule', async () => {
  expect((await detail('VS1001')).scheduleText).toContain('上门投票')
  const sent = {
    scheduleSwitch: true,
    modeType: 1,
    scheduleText: null,
    sealBox: { date: '2024-05-01 09:00', place: null },
    theme: 'blue',
  }
  await post('/poll/subject/schedule/modify', { subjectCode: 'VS1001', ...sent })
  const { schedule, scheduleText } = await detail('VS1001')
  // Exact equality proves that nothing of the earlier schedule was merged in, such as the
  // door-to-door voting that the old text mentioned.
  expect(schedule).toEqual(sent)
  // The place is null and leaves no line of its own.
  expect(scheduleText).toBe('封箱\n时间：2024-05-01 09:00；\n\n')
})

it('saved counting rules change the results of all topics that they name', async () => {
  const { topicList } = await detail('VS1001')
  const codes: string[] = topicList.map(({ code }: { code: string }) => code)
  // Tells for each topic, in the sequence of codes, whether its first option still has
  // abstentions.
  const abstentions = () =>
    Promise.all(
      codes.map(async (topicCode) => {
        const { optionResults } = await get('/poll/vote/result/calculate', { subjectCode: 'VS1001', topicCode, displayType: 1 })
        return optionResults[0].abandon.count > 0
      }),
    )
  expect(await abstentions()).toEqual([true, true, true])
  // Two of the three topics are named, so the third must keep its abstentions. The body holds a
  // single rule, which is then the whole stored set.
  await post('/poll/vote/exec/config/update', { topicCodes: codes.slice(0, 2), abandonToAgree: true })
  expect(await abstentions()).toEqual([false, false, true])
  expect(await get('/poll/vote/exec/config/get', { topicCode: codes[1] })).toEqual({ abandonToAgree: true })
})

it('locks the results of a single meeting', async () => {
  const locked = (subjectCode: string, authBusiCode = '100020117') =>
    get('/poll/subject/security/lock/status', { subjectCode, authBusiCode })
  // Both the meeting and the business code have to match: another code on the locked meeting, or
  // another meeting with the same code, is not locked.
  expect(await Promise.all([locked('VS1108'), locked('VS1108', '1'), locked('VS1106')])).toEqual([true, false, false])
})

it('each code of a meeting begins a trial vote with links to pages', async () => {
  const types = await Promise.all((await list()).map(({ code }) => get('/order/share/type', { code: String(code) })))
  expect(new Set(types)).toEqual(new Set(['subjectExperience']))

  const { topicList } = await post('/poll/vote/ticket/content/get', { subjectCode: 'S001', electorCode: '' })
  const options: { expandLink?: string }[] = topicList.flatMap(({ optionList }: { optionList: object[] }) => optionList)
  // Options without a page have no link and are dropped before counting.
  const links = [...options.map(({ expandLink }) => expandLink), (await detail('S001')).noticeUrl].filter((link) => link)
  expect(links).toHaveLength(3)
  // The links are sent percent-encoded and have to be decoded before they can be requested.
  for (const link of links) expect((await backend.request(decodeURIComponent(link!))).headers.get('content-type')).toContain('text/html')
})

it('a notice opens as a page, unless its text has been withdrawn', async () => {
  const { data } = await get('/material/notice/list', { communityId: 3008, pageNo: 1, pageSize: 20 })
  const contents = await Promise.all(
    data.map(async ({ noticeId }: { noticeId: number }) => (await get('/material/notice/detail', { id: noticeId })).content),
  )
  // The third notice is the withdrawn one: its content is an empty list, not an error.
  expect(contents.map((content) => content.length)).toEqual([1, 1, 0, 1, 1, 1, 1])
  const address = await post('/material/notice/convert', { url: contents[0][0].article })
  expect(await (await backend.request(address)).text()).toContain(data[0].title)
  // An address that does not belong to a notice is refused with an error code.
  expect((await call('POST', '/material/notice/convert', { url: 'https://notices.example/1' })).reply.code).toBe('9999')
})
