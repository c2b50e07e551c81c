/*
 * Tests that handling a visit shows in all the calls that read visits, and that visits are grouped
 * by elector. The helpers read the results through the services and not from the records. The
 * login is made once and has to outlast the reset before each test.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { codeOf, get, login, post, reset } from '../../testing/calls'
import { day } from '../../time'

beforeAll(() => login())
beforeEach(reset)

/**
 * Asks by default for the open visits of everyone, as targetType 2 lifts the limit to the user's
 * own visits.
 */
const page = async (asked: object = {}): Promise<{ recordList: { code: string }[] }[]> =>
  (await post('/advice/appoint/page', { search: '', status: 1, targetType: 2, pageNo: 1, pageSize: 20, ...asked })).data
const codes = async (asked?: object) => (await page(asked)).flatMap(({ recordList }) => recordList.map(({ code }) => code))
const waitingOn = async (subject: string) => {
  const { data } = await post('/poll/manage/subject/page', { status: null, title: '', pageNo: -1, pageSize: -1 })
  return data.find(({ code }: { code: string }) => code === subject).appointmentCount
}

it('a handled visit shows its new status everywhere, and once it is done only its remark can change', async () => {
  const handle = (status: number, resultMsg = '改约周六') => codeOf('/advice/appoint/deal/result', { code: 'AP1001', status, resultMsg })
  expect(await waitingOn('VS1001')).toBe(2)
  expect(await handle(2)).toBe('0000')
  expect(await codes()).not.toContain('AP1001')
  expect(await codes({ status: 2 })).toContain('AP1001')
  expect(await waitingOn('VS1001')).toBe(1)
  // The cards hold only visits with status 1, so the visit just moved to 2 isn't counted.
  expect((await get('/advice/appoint/home/card/list', { size: 3 })).totalCount).toBe(2)
  expect(await handle(3)).toBe('0000')
  // Status 3 is final, so a step up to 4 is refused. The same status from the same user passes as
  // a change of the remark.
  expect(await handle(4)).toBe('9999')
  expect(await handle(3, '已送到')).toBe('0000')
})

it('groups the visits to one elector in one activity', async () => {
  const { data } = await post('/poll/visit/house/page', { subjectCode: 'VS1201', search: '', pageNo: 1, pageSize: 3 })
  const codes: string[] = data.map(({ electorCode }: { electorCode: string }) => electorCode)
  // Three visits to two electors: the first elector gets two of them, hence the groups of 2 and 1.
  for (const appointCode of [codes[1], codes[2], codes[1]]) {
    await post('/advice/appoint/user/add', { activityCode: 'VS1201', appointCode, type: 2, appointDate: day(9), content: '送选票到家' })
  }
  expect((await page({ search: '送选票到家' })).map(({ recordList }) => recordList.length)).toEqual([2, 1])
  expect(await get('/advice/appoint/code/list', { appointCode: codes[1] })).toHaveLength(2)
})
