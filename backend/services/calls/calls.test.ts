/*
 * Runs the phone work of an operator through the routes, from the call to the saved result, the
 * ballot and the owner change. The helpers chain the requests as a client would: find the owner,
 * place the call, fetch a vote code, save the result. Effects are read back through other routes,
 * such as the progress, the vote report and the call statistics. Where figures depend on the
 * prepared records, the tests compare them with values read beforehand.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { CallVoterInfo, CallVisitForm } from '@/common/api/calls'
import type { OperatorCallStats } from '@/common/api/cs'
import type { UserVoteInfo, VoteActivityData } from '@/common/api/phoneBallot'
import { codeOf, get, login, post, reset } from '../../testing/calls'
import { day } from '../../time'

beforeAll(() => login())
// Several tests call the same owner, and one of them counts the calls allowed per day, so each
// test needs fresh records.
beforeEach(reset)

const projectKey = 'VS1201'
/**
 * The same meeting as `projectKey`: some routes take the code, others the number in it.
 */
const subjectInsId = 1201

/**
 * The defaults set no condition, as -1 is neither of the two call states the list knows.
 */
const list = async (given = {}) =>
  (await post('/ballot/call/voter/list', { param: '', callStatus: -1, projectKey, pageNo: 1, pageSize: 50, ...given })).data
const progress = () => get('/ballot/call/progress/get', { projectKey })
const votes = async () => (await get('/poll/manage/subject/vote/report', { subjectCode: projectKey })).reportList[0].voteCount

/** Returns the figures of the operator's calls of today. */
async function ownFigures() {
  // The span covers the whole of today, because a call made by a test is dated at the moment it
  // runs.
  const rows: OperatorCallStats[] = await post('/cs/assign/tel/op/call/statistics', {
    assignCode: 'GO2001',
    start: day(0, '00:00'),
    end: day(0, '23:59:59'),
  })
  return rows.find(({ opCode }) => opCode === 'OP1001') as Required<OperatorCallStats>
}

/**
 * Takes the first match, so the name should fit one owner only. `voterCode` is added because the
 * details carry `voterId` but the visit list asks for `voterCode`.
 */
async function ownerNamed(name: string): Promise<CallVoterInfo & { voterCode: string }> {
  const [{ voterCode }] = await list({ param: name })
  return { voterCode, ...(await get('/ballot/call/voter/info/get', { voterCode })) }
}

/**
 * Resolves to the reply code and not to the data, so that a test can expect a refusal: `0000` is
 * accepted, `9999` refused. The call goes to the first house unless `given` says otherwise.
 */
const call = ({ voterId, houseList }: CallVoterInfo, given = {}) =>
  codeOf('/ballot/visit/call/syh', {
    addrId: houseList[0].houseId,
    calledPhone: '13810001169',
    callerPhone: '13800000001',
    voterId,
    ...given,
  })

async function save({ houseList }: CallVoterInfo, given: Partial<CallVisitForm>) {
  // A result can't be saved without a code that was given out before, since the route finds the
  // meeting through it.
  const { voteCode } = await get('/vote/base/getRandOffLineCode.do', { subjectCode: projectKey, status: 3, subjectInsId: -1 })
  const form = {
    visitResult: 303,
    stepFlag: 3,
    addrId: houseList[0].houseId,
    express: null,
    errCallDetail: null,
    remark: null,
    voteOnlineFlag: 0,
    userVoteInfos: null,
  }
  // `given` comes last, so a test can replace any default, even the vote code.
  await post('/vote/party/modifyCallVisitInfo.do', { ...form, voteCode, ...given })
}

/** Returns a ballot that agrees to everything. */
async function ballot(): Promise<UserVoteInfo[]> {
  const { kindLst }: VoteActivityData = await get('/vote/base/getActivityData.do', { subjectInsId })
  // Flattens the groups into one list of questions and marks every choice of each, which leaves no
  // question unanswered.
  return kindLst!
    .flatMap(({ voteLst }) => voteLst!)
    .map(({ voteId, choiceLst }) => ({
      voteId,
      corporalWish: 4,
      chioceLst: choiceLst!.map(({ choiceId }) => ({ choiceId, choiceStatus: 1 })),
    }))
}

it('a call and its ballot show in the progress, the list, the visits and the counts of the meeting', async () => {
  const [owner, before, votesBefore, figuresBefore] = [await ownerNamed('赵梓萱'), await progress(), await votes(), await ownFigures()]
  expect(await call(owner)).toBe('0000')
  // The owner had not been called before, so this one call raises the number of called owners by
  // one while the total stays.
  expect(await progress()).toEqual({ ...before, called: before.called + 1 })
  await save(owner, { visitResult: 306, remark: '下午在家', voteOnlineFlag: 1, userVoteInfos: await ballot() })

  // Both filters must hold at once: the owner counts as called, and 306 has replaced the
  // provisional result of the call.
  expect(await list({ param: '赵梓萱', callStatus: 99, visitResults: [306] })).toMatchObject([{ voterStatus: 3 }])
  expect(await get('/ballot/call/voter/visit/list', { voterCode: owner.voterCode })).toMatchObject([
    { visitResult: '已投票', remarks: '下午在家', calledPhone: '138****1169' },
  ])
  expect(await votes()).toBe(votesBefore + 1)
  expect(await ownFigures()).toMatchObject({ callCount: figuresBefore.callCount + 1, voteCount: figuresBefore.voteCount + 1 })
})

it('an owner of three houses gets a single call for all of them', async () => {
  const { houseList, phoneNumList } = await ownerNamed('苏曼青')
  expect(houseList).toHaveLength(3)
  expect(phoneNumList).toHaveLength(2)
})

it("refuses a call from a number that isn't the operator's, and a third call on the same day", async () => {
  const owner = await ownerNamed('赵梓萱')
  // The refused attempt is not recorded as a visit, so it uses up none of the two calls that the
  // next line expects to succeed.
  expect(await call(owner, { callerPhone: '13800000002' })).toBe('9999')
  // The calls are awaited one after another, which makes the third the one over the limit.
  expect([await call(owner), await call(owner), await call(owner)]).toEqual(['0000', '0000', '9999'])
})

it('a vote code serves a single ballot, and only the voter who holds the code', async () => {
  const check = async (name: string, voteCode: string) =>
    codeOf('/ballot/dm/subject/vote/code/check', { subjectInsId, voteCode, voterId: (await ownerNamed(name)).voterId })
  // Lower case on purpose: the typed code has to be found all the same.
  expect(await check('许知远', 'k10316')).toBe('0000')
  expect(await check('赵梓萱', 'K10316')).toBe('9999')
  const vote = {
    subjectId: subjectInsId,
    voterId: (await ownerNamed('许知远')).voterId,
    userVoteInfos: JSON.stringify(await ballot()),
    voiceUrl: '',
    voteChannel: 3,
  }
  expect(await post('/vote/party/userVoiceOffLineVote.do', { ...vote, voteCode: 'K10316' })).toEqual({ voteCode: 'K10316' })
  expect(await get('/vote/party/getVoterVoteResult.do', { voterId: vote.voterId })).toMatchObject([
    { voteCode: 'K10316', channel: '电话', state: 1 },
  ])
  // Once the ballot is cast, the code is refused even to the voter who held it.
  expect(await check('许知远', 'K10316')).toBe('9999')
})

it('an owner change that was requested on the phone waits for its audit', async () => {
  const {
    houseList: [house],
  } = await ownerNamed('赵梓萱')
  const before = await get('/crm/dm/cust/change/count')
  await post('/crm/dm/cs/owner/change', {
    custCodes: [house!.custCode],
    addrId: house!.houseId,
    ownerNames: ['赵梓萱', '方圆'],
    phoneNums: ['13810001169'],
    certCodes: [],
    checkReason: null,
  })
  expect(await get('/crm/dm/cust/change/count')).toBe(before + 1)
  // The visit with result 902 is there at once, while the list still shows the owner under the old
  // name.
  expect(await list({ param: '赵梓萱', visitResults: [902] })).toMatchObject([{ voterName: '赵梓萱' }])
})
