/*
 * Tests visits to a household: leaving a participation code, collecting it filled in, and
 * reporting changed owners. Each visit is sent through its own route and then checked from the
 * outside, in the house details, tags, visit list and house page. Data is reset before each test,
 * so the code used here is free at the start.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const path = '/wj/survey/offline/visit/add'
const custCode = 'C303100014'
const participantCode = `WJ2001-${custCode}`
/**
 * Result 101 leaves the code without an answer. The code is typed in lower case on purpose, since
 * the house must show it as Z70012.
 */
const visit = {
  surveyCode: 'WJ2001',
  custCode,
  visitResult: 101,
  joinCode: 'z70012',
  visitRemark: '',
  visitImage: [],
  tagList: [
    { code: '2', text: '晚上在家' },
    { code: '3', text: '周末在家' },
  ],
}

const house = () => post('/wj/participant/house/info', { surveyCode: 'WJ2001', custCode })

it('a code that was left at the door comes back filled in, and the tags of the last visit stay ticked', async () => {
  await post(path, visit)
  const { houseCode, ...left } = await house()
  expect(left).toMatchObject({ joinStatus: 2, joinCode: 'Z70012' })
  // Brings back the same code with result 100, which moves joinStatus from 2 to 4. Dropping the
  // first tag leaves just 周末在家.
  await post(path, { ...visit, visitResult: 100, tagList: visit.tagList.slice(1) })
  expect(await house()).toMatchObject({ joinStatus: 4, joinCode: 'Z70012' })
  const tags: { text: string; earlierFlag: boolean; laterFlag: boolean }[] = await get('/wj/participant/house/tag/list', { houseCode })
  // The tag 晚上在家 was ticked at the first visit alone, so it must no longer be flagged: the last
  // visit replaces the earlier ticks rather than adding to them.
  expect(tags.filter(({ earlierFlag, laterFlag }) => earlierFlag || laterFlag).map(({ text }) => text)).toEqual(['周末在家'])
  expect(await post('/wj/survey/participant/visit/list', { participantCode })).toMatchObject([{ visitResult: 100 }, { visitResult: 101 }])
})

// The base request hands out a code, so a missing code is refused here; the code of another house
// is refused as well.
it.each([
  ['no household', { custCode: '' }],
  ['the code of another house', { joinCode: 'Q44007' }],
  ['no code', { joinCode: '' }],
  ['a survey that has ended', { surveyCode: 'WJ2003' }],
])('is refused: %s', async (_case, given) => {
  expect(await codeOf(path, { ...visit, ...given })).toBe('9999')
})

it('canvassers find a change of owners as changed data', async () => {
  const change = {
    totalName: ['程远'],
    totalPhone: ['13800007709'],
    buildArea: '',
    reason: '业主姓名与官方不符',
    authType: 1,
    proofImg: [],
    custList: [],
  }
  await post('/wj/participant/modify', { ...change, surveyCode: 'WJ2001', custCode })
  // The page is asked for result 902, whereas the modify route stores 910 with the visit.
  const { data } = await post('/wj/participant/offline/house/page', {
    surveyCode: 'WJ2001',
    search: '',
    visitResult: [902],
    pageNo: 1,
    pageSize: 20,
  })
  expect(data).toMatchObject([{ participantCode, visitResult: '业主信息变更' }])
})
