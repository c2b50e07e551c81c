/*
 * Follows votes through the services and checks that tickets, visits, counts, gifts and owner data
 * agree afterwards. Each test starts from reset records, finds its houses by name, acts as the
 * logged-in member of staff and reads the effects back through other handlers. Counts are compared
 * with those taken before the action, so the tests do not depend on the seeded totals.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { BallotTopic } from '@/common/api/pollBallot'
import type { VisitRecord, VoterHouse } from '@/common/api/pollElectors'
import type { VoteCodeRecord, VoteResults } from '@/common/api/pollTickets'
import { call, codeOf, get, login, post, reset, sentSms } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const subjectCode = 'VS1201'

/**
 * Takes the first match of a page of one, so a name must be complete enough to find the right
 * house first.
 */
const house = async (name: string): Promise<VoterHouse> =>
  (await post('/poll/visit/house/page', { subjectCode, search: name, pageNo: 1, pageSize: 1 })).data[0]
const ticketsOf = (electorCode: string): Promise<VoteCodeRecord[]> =>
  post('/poll/elector/join/record/list', { electorCode, statusList: [2, 3, 4], voteTypeList: [1, 2, 3, 4, 5] })
/**
 * Covers visit types 1 to 6; the answer is null, not an empty list, when there was no visit.
 */
const visitsOf = (electorCode: string): Promise<VisitRecord[]> =>
  post('/poll/elector/visit/record', { electorCode, visitTypes: [1, 2, 3, 4, 5, 6] })

/** Returns a ballot that agrees to the first option of each topic. */
async function ballot(): Promise<VoteResults> {
  // The topics are read from the service, so the ballot keeps fitting when the records gain or
  // lose options. The first option gets result 1 and the others 4.
  const { topicList } = await post('/poll/vote/ticket/content/get', { subjectCode, electorCode: '', showAllButton: false })
  return topicList.map(({ code, optionList }: BallotTopic) => ({
    code,
    corporalWish: 1,
    optionLst: optionList!.map((option, index) => ({ code: option.code, title: option.title, result: index ? 4 : 1 })),
  }))
}

/**
 * Returns two numbers: the votes in the first row of the report, and the agreements with the first
 * option of topic VS1201-1.
 */
async function counts() {
  const { reportList } = await get('/poll/manage/subject/vote/report', { subjectCode })
  const { optionResults } = await get('/poll/vote/result/calculate', { subjectCode, topicCode: 'VS1201-1' })
  return [reportList[0].voteCount, optionResults[0].agree.count]
}

it('a vote at the door turns the house green and shows in its tickets, visits and the counts, until it is deleted', async () => {
  const { electorCode, custCode } = await house('1幢1单元102室')
  const before = await counts()
  const vote = { subjectCode, custCode, voteResults: await ballot(), smsAdvice: true, basisFlag: false, content: { signImage: '' } }
  const { joinCode } = await post('/poll/vote/exec/offline', vote)

  expect(await house('1幢1单元102室')).toMatchObject({ joinStatus: 3, joinCode, visitResult: '已领已投' })
  const [ticket] = await ticketsOf(electorCode)
  // The request names neither status nor voteType; the door handler sets them to 3 and 2.
  // useThisVote repeats the basisFlag that was sent.
  expect(ticket).toMatchObject({ joinCode, status: 3, voteType: 2, useThisVote: false })
  expect((await visitsOf(electorCode))[0]).toMatchObject({ joinCode, opName: '沈嘉宁' })
  expect(await sentSms()).toMatchObject([{ validCode: joinCode }])
  // Both numbers rise by one, as this household had no vote before and agrees to the first option.
  expect(await counts()).toEqual(before.map((count) => count + 1))
  const { topicResult } = await post('/poll/subject/vote/detail', { subjectCode, voteCode: ticket!.code, joinCode })
  expect(topicResult[0].optionsResult[0]).toMatchObject({ btnStr: '赞同' })

  await post('/poll/vote/record/clear', { electorCode, voteCode: ticket!.code, invalidType: 2, invalidReason: '', voucherImageUrlList: [] })
  expect((await house('1幢1单元102室')).joinStatus).toBe(1)
  // Deleting the only ticket also takes its vote out of the counts and returns the house to join
  // status 1.
  expect(await counts()).toEqual(before)
})

it('counts only the chosen vote of several', async () => {
  const { electorCode } = await house('1幢1单元201室')
  const before = await counts()
  // Turns every choice into result 2, so that this ballot differs from the counted one and the
  // effect of choosing it can be seen.
  const against = (await ballot()).map((topic) => ({ ...topic, optionLst: topic.optionLst.map((option) => ({ ...option, result: 2 })) }))
  const enter = (basisFlag: boolean) =>
    post('/poll/vote/exec/custom', {
      subjectCode,
      electorCode,
      basisFlag,
      joinCode: '',
      voteResults: against,
      voteType: 3,
      smsAdvice: false,
    })
  await enter(false)
  // The house already has a counted vote, so a further one entered without basisFlag changes
  // nothing.
  expect(await counts()).toEqual(before)
  await enter(true)
  // The number of voters stays, as the household still counts once, but its agreement is replaced
  // by the vote against: with 10 votes and 7 agreements before, 10 and 6 remain.
  expect(await counts()).toEqual([before[0], before[1] - 1])
  // The newest ticket comes first. Choosing it leaves useThisVote false on the two older ones, so
  // one vote counts per household.
  expect((await ticketsOf(electorCode)).map(({ useThisVote }) => useThisVote)).toEqual([true, false, false])
})

it("a ballot handed out at one visit is taken back at the next; another house's code is refused", async () => {
  const { electorCode, custCode, houseCode } = await house('1幢1单元102室')
  const visit = {
    subjectCode,
    visitCustCode: custCode,
    visitHouseCode: houseCode,
    basisFlag: false,
    visitRemark: '周末在家',
    visitImage: [],
  }
  const tagList = [{ code: '3', type: 1, text: '周末在家' }]
  const save = (visitResult: number, joinCode: string) => codeOf('/poll/visit/goHouse/save', { ...visit, visitResult, joinCode, tagList })
  expect(await save(101, 'K10316')).toBe('9999')
  // The refused code must not leave a visit behind, which depends on the ballot being handled
  // before the visit is added.
  expect(await visitsOf(electorCode)).toBeNull()
  expect(await save(101, ' m70001 ')).toBe('0000')
  // The typed ' m70001 ' is stored trimmed and in capitals.
  expect(await house('1幢1单元102室')).toMatchObject({ joinStatus: 2, joinCode: 'M70001', remark: '周末在家' })
  expect(await get('/poll/elector/house/tag/list', { code: houseCode })).toContainEqual({
    ...tagList[0],
    earlierFlag: false,
    laterFlag: true,
  })
  await save(100, 'M70001')
  // The second visit names the same code, so the ticket handed out at the first moves on to status
  // 4, waiting for the counting, and no second one is made.
  expect(await ticketsOf(electorCode)).toMatchObject([{ status: 4, joinCode: 'M70001' }])
})

// Each row spoils one field of an otherwise valid vote, so the message can be traced to that
// field.
it.each([
  ['an ended meeting', { subjectCode: 'VS1202' }, '活动已结束，不能投票'],
  ['one that has not begun', { subjectCode: 'VS1203' }, '活动未开始，不能投票'],
  ['an unknown house', { custCode: 'C1' }, '该房屋不在本次活动的选民范围内'],
  ['an empty ballot', { voteResults: [] }, '表决内容为空，请重新填写表决票'],
  ['no ballot', { voteResults: undefined }, '表决内容为空，请重新填写表决票'],
])('a vote at the door is refused for %s', async (_, given, message) => {
  const { custCode } = await house('1幢1单元102室')
  const vote = { subjectCode, custCode, voteResults: await ballot(), smsAdvice: true, basisFlag: false, ...given }
  // Uses call in place of post, as the test needs the message of a refused reply.
  expect((await call('POST', '/poll/vote/exec/offline', vote)).reply.msg).toBe(message)
  // A refused vote must leave no ticket; join status 1 means the house has not joined.
  expect((await house('1幢1单元102室')).joinStatus).toBe(1)
})

it('each household gets a single gift, for a counted vote', async () => {
  const queryOf = async (name: string) => {
    const { electorCode, joinCode } = await house(name)
    return { subjectCode, electorCode, joinCode }
  }
  // The reasons are cut to five characters, since the third goes on with details that vary. The
  // last house may have its gift, so it has no reason and the optional call gives undefined.
  const reasons = ['1幢1单元101室', '1幢1单元202室', '2幢1单元201室', '1幢1单元201室'].map(async (name) =>
    (await get('/poll/vote/prize/query', await queryOf(name))).reason?.slice(0, 5),
  )
  expect(await Promise.all(reasons)).toEqual(['该户尚未投', '选票待唱票', '该户已于 ', undefined])
  const finish = async () => (await post('/poll/vote/prize/finish', await queryOf('1幢1单元201室'))).isFinish
  // The awaits in the array run one after the other, so the second call already meets the gift
  // recorded by the first.
  expect([await finish(), await finish()]).toEqual([true, false])
})

it('an owner change that was requested at the door shows as a visit, and reaches the houses once it has passed', async () => {
  const { electorCode, houseCode, custCode } = await house('商铺A&B')
  const owner = await post('/poll/visit/owner/query', { subjectCode, electorCode, houseCode })
  expect(owner).toMatchObject({ totalName: ['苏曼青'], ownerHouse: [{ houseAlias: '1幢2单元302室' }, { houseAlias: '5幢1单元101室' }] })
  // One of the owner's other houses goes into the same request, with an area of its own.
  const other = owner.ownerHouse[0]
  await post('/poll/visit/owner/change', {
    subjectCode,
    custCode,
    totalName: ['苏曼青', '程远'],
    totalPhone: ['13800007701'],
    buildArea: '198.2',
    reason: '所填资料与官方不符',
    authType: 1,
    proofImg: [],
    custList: [{ custCode: other.custCode, buildArea: '118.62' }],
  })
  // The visit shows the old and the requested owners side by side, with names joined by a slash
  // and the area turned from text into a number.
  expect((await visitsOf(electorCode))[0].changeVisit).toMatchObject({
    originTotalName: '苏曼青',
    totalName: '苏曼青/程远',
    totalArea: 198.2,
  })
  // Until the request has been checked, the house keeps its old owner.
  expect((await house('商铺A&B')).totalName).toBe('苏曼青')
  const { data } = await post('/crm/dm/cust/change/record', { housePhone: '商铺A&B', checkStatus: 1, communityIds: [3031] })
  // Passes the request by moving it from checkStatus 1 to 2.
  await post('/crm/dm/cust/change/check', { id: data[0].id, checkStatus: 2, buildArea: '198.2' })
  expect((await house('商铺A&B')).totalName).toBe('苏曼青/程远')
  // This house was in custList with an area only, so its owner stays the same while the shop gets
  // the second name.
  expect((await house('1幢2单元302室')).totalName).toBe('苏曼青')
})
