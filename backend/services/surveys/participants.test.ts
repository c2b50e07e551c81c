/*
 * Tests the house page that canvassers use: its filters and order, and how an answer entered by
 * staff shows up there. The last test follows one household through the page and two detail
 * routes, which must agree.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { ParticipantHouse, ParticipantHouseQuery } from '@/common/api/wjParticipants'
import { get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const surveyCode = 'WJ2001'

/**
 * Asks for up to 100 houses so that the results fit on one page; the filters come last and may
 * override these defaults.
 */
const houses = async (asked: Partial<ParticipantHouseQuery> = {}): Promise<ParticipantHouse[]> =>
  (await post('/wj/participant/offline/house/page', { surveyCode, search: '', pageNo: 1, pageSize: 100, ...asked })).data

it.each([
  [{ search: '苏曼青', orderColumn: 2 }, ['商铺A&B', '5幢1单元101室', '1幢2单元302室']],
  [{ rightsStatus: 2 }, ['1幢1单元302室']],
  [{ search: '1幢1单元', voteResult: [2, 4] }, ['101', '202', '301'].map((house) => `1幢1单元${house}室`)],
  [{ search: '1幢', visitResult: [108, 109] }, ['1幢2单元201室', '1幢2单元301室']],
  [{ search: '1幢2单元2', tagCodeList: ['HT02'] }, ['1幢2单元201室']],
])('households found by %j', async (asked, found) => {
  // Compares the names as an ordered list, so each case checks the order of the houses as well as
  // the filter.
  expect((await houses(asked)).map(({ houseName }) => houseName)).toEqual(found)
})

it('an answer that staff enter shows at the door, by every way to the household', async () => {
  const [before] = await houses({ search: '1幢2单元102室' })
  expect(before).toMatchObject({ joinStatusStr: '未填写', visitResult: '没找到参与者' })
  const { participantCode, custCode } = before!
  // Uses the staff route with channel 2, so the answer and its visit are made without the door
  // routes.
  await post('/wj/answer/custom/submit', {
    surveyCode,
    participantCode,
    answerChannel: 2,
    answerResults: [{ questionCode: 'S01', values: ['S01-3'] }],
  })
  const [after] = await houses({ search: '1幢2单元102室' })
  // The code is made by the server, so just its form is checked: one word character and five
  // digits, such as Z70012.
  expect(after).toMatchObject({ joinStatusStr: '已填写', visitResult: '已填写', joinCode: expect.stringMatching(/^\w\d{5}$/) })
  const detail = await post('/wj/participant/house/info', { surveyCode, custCode })
  expect(detail).toMatchObject({ code: participantCode, joinCode: after!.joinCode, lastVisitResultStr: '已填写', errPhone: '13800007721' })
  // The same household is reached once by survey and custCode and once by participantCode, and
  // both must give equal details.
  expect(await get('/wj/participant/info/get', { participantCode: participantCode! })).toEqual(detail)
})
