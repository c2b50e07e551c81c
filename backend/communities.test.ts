/*
 * Checks communities, their households and the changes that owners apply for, by calling the demo
 * backend through its HTTP routes with no server running. All calls go through `reply`, which adds
 * the token of the single login; `get` and `post` pass on only the data of a reply. The records
 * are reset before each test, so the counts and names expected here are those of the demo records.
 * Most tests change something by one route and read the effect by another, such as a new owner who
 * then shows in the household list.
 */
import { beforeAll, beforeEach, describe, expect, it } from 'vitest'
import { createBackend } from './app'
import { digest } from './records/users'

const backend = createBackend()
let token = ''

/**
 * Returns the whole envelope, so tests that check a `code` call this directly. The token is read
 * at each call: it is empty for the login itself and filled afterwards. Without a body
 * `JSON.stringify` gives undefined, so a GET is sent with none.
 */
async function reply(method: 'GET' | 'POST', path: string, body?: unknown) {
  const headers = { 'Content-Type': 'application/json', 'X-Token': token }
  const response = await backend.request(path, { method, headers, body: JSON.stringify(body) })
  return response.json()
}

/**
 * Query values become texts here, as in a real address. Only `data` is returned, so a refusal
 * doesn't throw; it shows up as missing data or an unchanged record.
 */
const get = async (path: string, query: Record<string, string | number> = {}) =>
  (await reply('GET', `${path}?${new URLSearchParams(Object.entries(query).map(([key, value]) => [key, String(value)]))}`)).data
const post = async (path: string, body: unknown = {}) => (await reply('POST', path, body)).data

beforeAll(async () => {
  token = await post('/sec/login/direct/ma', { phone: '13800000001', password: digest('abc12345'), clientCode: 'phone-1' })
})
// The reset restores the records but has to leave the login valid, because the token is fetched
// only once.
beforeEach(() => post('/_backend/reset'))

const main = 3001
/**
 * `more` is spread last, so it can replace the community and the name, too. The page size of 100
 * has to stay above the largest expected count, 53, or the lengths checked below would be cut off.
 */
const houses = async (name: string, more = {}) =>
  (await post('/crm/dm/cust/list', { communityId: main, name, tagCodeList: [], pageNo: 1, pageSize: 100, ...more })).data
/**
 * Takes the first match, so the name has to be exact enough to put the wanted home first.
 */
const house = async (name: string) => (await houses(name))[0]
const persons = (code: string) => get('/crm/dm/house/owner/list', { custCode: code })

describe('communities', () => {
  // An offset of 20 with size 20 is the same slice as page 2: of 26 communities the last 6.
  it('pages by offset and by number over the same ones', async () => {
    const offset = await get('/res/community/getListByAgent', { communityName: '', checkStatus: -1, start: 20, size: 20 })
    const numbered = await get('/res/community/page', { search: '', pageNo: 2, pageSize: 20 })
    expect([offset.total, numbered.totalCount, numbered.totalPage]).toEqual([26, 26, 2])
    expect(offset.retLst).toEqual(numbered.data)
    expect(offset.retLst).toHaveLength(6)
  })

  it('a new one waits for its audit, which happens once', async () => {
    await post('/vote/res/createCommunity.do', {
      communityName: '湖滨花园东区',
      streetId: 0,
      contactPhone: '1',
      addrInfo: '1 号',
    })
    // The search text is also the beginning of the name given by the audit, so the same lookup
    // finds the community before and after it is renamed.
    const find = async () => (await get('/res/community/page', { search: '湖滨花园东区', pageNo: 1, pageSize: 20 })).data[0]
    const { communityId, checkStatus } = await find()
    const audit = { communityId, communityName: '湖滨花园东区（一期）', checkDesc: '', checkStatus: 2 }
    // The two audits run one after the other. The first moves the status from 1 to 2, and the
    // second is refused because the community no longer waits.
    const codes = [
      await reply('POST', '/vote/res/checkCommuntityForMg.do', audit),
      await reply('POST', '/vote/res/checkCommuntityForMg.do', audit),
    ]
    expect([checkStatus, ...codes.map(({ code }) => code)]).toEqual([1, '0000', '9999'])
    expect(await find()).toMatchObject({ name: '湖滨花园东区（一期）', checkStatus: 2 })
  })

  it('toggles hidden, and sets what the mini program shows', async () => {
    const change = async (path: string, body = {}) => {
      await post(path, { communityId: main, ...body })
      const { state, showWechatMiniFlag } = await get('/res/community/detail', { id: main })
      return [state, showWechatMiniFlag]
    }
    expect(await change('/res/community/enable/change')).toEqual([0, true])
    expect(await change('/res/community/enable/change')).toEqual([1, true])
    // Sending the same flag twice has to give the same result: this route sets a value, while the
    // one above flips the state at each call.
    for (let times = 0; times < 2; times++)
      expect(await change('/res/community/show/channel/change', { showFlag: false, channel: 2 })).toEqual([1, false])
  })

  it('finds look-alikes of the same street, the asking one included', async () => {
    const [{ streetId }] = (await get('/res/community/page', { search: '湖滨花园小区', pageNo: 1, pageSize: 20 })).data
    const names = async (name: string, street: number) =>
      (await get('/vote/res/guessDupCommunity.do', { name, streetId: street })).map((found: { name: string }) => found.name)
    // The asked name also finds the shorter 湖滨花园, and a mere fragment finds both. With another
    // street the same name finds nothing.
    expect(await names('湖滨花园小区', streetId)).toEqual(['湖滨花园', '湖滨花园小区'])
    expect(await names('湖滨花园小区', streetId + 1)).toEqual([])
    expect(await names('花园', streetId)).toEqual(['湖滨花园', '湖滨花园小区'])
  })

  it('a share can be ended only where it may be', async () => {
    const shares = async () =>
      (await get('/res/community/agent/relate', { community: main })).map(({ orgId }: { orgId: number }) => orgId)
    await post('/res/ma/community/share', { communityId: String(main), orgId: 4003 })
    expect(await shares()).toEqual([4001, 4002, 4003])
    // Tries to end all three shares and ignores the replies. Only 4002 is left, so its refusal is
    // seen from the list, while the share just added for 4003 can be ended like 4001.
    for (const orgId of [4001, 4002, 4003]) await post('/res/community/agent/relate/unbind', { communityId: main, orgId })
    expect(await shares()).toEqual([4002])
  })
})

describe('households', () => {
  // The one search text matches addresses, owners' names and phone numbers. A community of null
  // searches all of them: 45 + 8 + 0 = 53.
  it.each([
    [{}, 45],
    [{ name: '5幢1单元' }, 6],
    [{ name: '陈慕华' }, 3],
    [{ name: '13800007316' }, 1],
    [{ tagCodeList: ['HT05', 'HT03'] }, 3],
    [{ communityId: 3002 }, 8],
    [{ communityId: 3003 }, 0],
    [{ communityId: null }, 53],
  ])('found by %j: %i', async (asked, count) => {
    expect(await houses('', asked)).toHaveLength(count)
  })

  it('are narrowed by a group of the community', async () => {
    const groups = await get('/vote/res/getAddrNodeById.do', { id: main })
    const counts = await Promise.all(groups.map(async ({ id }: { id: number }) => (await houses('', { groupId: id })).length))
    // The groups add up to 12 + 12 + 12 + 9 = 45, the number of households in the community.
    expect(counts).toEqual([12, 12, 12, 9])
  })

  it('a person put into several houses makes them houses of one owner', async () => {
    // Two homes whose owners have nothing else at first; `isMultiple` turns true once the same
    // person is added to both.
    const [one, other] = [await house('商铺C'), await house('商铺E')]
    const others = async () => (await post('/ballot/prediction/multiple/house', { custCode: one.code })).isMultiple
    const before = await others()
    const person = { name: '冯远', roleType: 1, headImg: '', phoneNums: ['13800002233'] }
    await post('/crm/dm/house/owner/add', { ...person, houseId: one.houseId, houseIds: [one.houseId, other.houseId] })
    expect([before, await others()]).toEqual([false, true])

    // A new person is appended, hence `at(-1)`. The code read in one house names the same person
    // in the other, which the next two calls depend on.
    const { code } = (await persons(other.code)).owners.at(-1)
    // `custCodes` limits the change to the first house, so the person is then called 冯远山 there and
    // still 冯远 in the other.
    await post('/crm/dm/house/owner/modify', { ...person, name: '冯远山', code, custCodes: [one.code] })
    expect([(await house('商铺C')).ownerName, (await house('商铺E')).ownerName].map((names) => names.split('/').at(-1))).toEqual([
      '冯远山',
      '冯远',
    ])
    await post('/crm/dm/house/owner/delete', { code, custCodes: [one.code, other.code] })
    // The search for 冯远 would also find 冯远山, so an empty list shows that the person has left both
    // houses.
    expect(await houses('冯远')).toEqual([])
  })

  it('a number leaves the unverified ones when a person gets it', async () => {
    const { code } = await house('3幢2单元1702室')
    const { owners, phoneNums } = await persons(code)
    const { name, role, phoneNums: own } = owners[0]
    // Sends the person's own numbers together with the household's loose ones, as plain texts.
    // Whether a number is verified isn't sent: the own numbers keep their mark, and the one taken
    // over arrives as unverified.
    const numbers = [...own.map(({ phoneNum }: { phoneNum: string }) => phoneNum), ...phoneNums]
    await post('/crm/dm/house/owner/modify', {
      name,
      roleType: role,
      headImg: '',
      phoneNums: numbers,
      code: owners[0].code,
      custCodes: [code],
    })
    const after = await persons(code)
    expect(after.phoneNums).toEqual([])
    expect(after.owners[0].phoneNums).toEqual([...own, { phoneNum: '13800007316', auth: false }])
  })

  it('name the running activities that they take part in', async () => {
    const text = async (name: string) =>
      post('/crm/modify/involve/activity/list', { communityId: main, custCodeList: [(await house(name)).code] })
    // Both activities come in one text, and the pattern also fixes their order.
    expect(await text('7幢1单元402室')).toMatch(/选聘物业服务企业.*满意度调查/)
    expect(await text('11幢1单元201室')).toBe('')
  })
})

describe('owner changes', () => {
  const list = (checkStatus: number, communityIds: number[] = []) =>
    post('/crm/dm/cust/change/record', {
      housePhone: '',
      ownerName: '',
      checkStatus,
      identityType: null,
      communityIds,
      pageNo: 1,
      pageSize: 200,
    })

  it('count what waits', async () => {
    const counts = [
      await get('/crm/dm/cust/change/count'),
      (await list(1)).totalCount,
      (await list(1, [main])).totalCount,
      (await list(2, [main])).totalCount,
    ]
    // An empty list of communities means all of them, so the plain count and the first list agree
    // on 128. Of these 24 belong to the main community, where another 23 have status 2.
    expect(counts).toEqual([128, 128, 24, 23])
  })

  it('a pass reaches the chosen houses, and only them', async () => {
    const [{ id }] = (await list(1, [main])).data
    const change = await get('/crm/dm/cust/change/apply/detail', { id })
    const { baseVoterHouseLst: own } = await get('/ballot/prediction/multiple/house', { addrId: change.houseId })
    expect(own).toHaveLength(3)
    // The applicant has three homes. Only the parking space is ticked, which leaves the third,
    // 7幢1单元402室, as the one that must not change.
    const chosen = own.find(({ houseName }: { houseName: string }) => houseName.includes('车位'))
    const body = {
      id,
      checkStatus: 2,
      ownerName: '陈慕华/陈国栋',
      ownerPhone: '13800006027/13800001288',
      buildArea: '91.02',
      custCodes: [chosen.custCode],
    }
    await post('/crm/dm/cust/change/check', body)

    const rows = await houses('陈慕华')
    // The home of the change gets the new names without being listed in `custCodes`. The area goes
    // to that home alone: the parking space takes over the names but has 12.72, not 91.02.
    expect(rows.map((row: Record<string, unknown>) => [row.houseName, row.ownerName, row.buildArea])).toEqual([
      ['3幢2单元1702室', '陈慕华/陈国栋', 91.02],
      ['7幢1单元402室', '陈慕华', 104.18],
      ['地下一层 B1-0316 车位', '陈慕华/陈国栋', 12.72],
    ])
    const { owners } = await persons(chosen.custCode)
    // Names and phones are joined by slashes and matched by position, so the second number goes to
    // 陈国栋. It is unverified, while the first owner's number is verified.
    expect(owners.map((owner: { phoneNums: unknown }) => owner.phoneNums)).toEqual([
      [{ phoneNum: '13800006027', auth: true }],
      [{ phoneNum: '13800001288', auth: false }],
    ])
    expect(await get('/crm/dm/cust/change/apply/detail', { id })).toMatchObject({
      checkStatus: 2,
      finalName: body.ownerName,
      checkerName: '沈嘉宁',
    })
    expect(await get('/crm/dm/cust/change/count')).toBe(127)
    // The same body again is refused, since the change has already been decided and has left the
    // 128 that waited.
    expect((await reply('POST', '/crm/dm/cust/change/check', body)).code).toBe('9999')
  })

  it('a tenant joins the household, and the owner stays', async () => {
    const { id, custCode, totalName, oldTotalName } = await firstOf(3)
    // Status 4 doesn't settle the change: the pass sent next still takes effect.
    await post('/crm/dm/cust/change/check', { id, checkStatus: 4 })
    await post('/crm/dm/cust/change/check', { id, checkStatus: 2, ownerName: oldTotalName })
    const { owners } = await persons(custCode)
    // Only the old owner's name is sent with the pass. The tenant's name comes from the change
    // itself and is appended with role 3, so the owner stays first.
    expect(owners.at(-1)).toMatchObject({ name: totalName, role: 3 })
    expect(owners[0].name).toBe(oldTotalName)
  })

  // The list is only used to find an id; the names and the house code are read from the detail. As
  // a function declaration it can be called by the test above it.
  async function firstOf(identityType: number) {
    const { data } = await post('/crm/dm/cust/change/record', {
      checkStatus: 1,
      identityType,
      communityIds: [main],
      pageNo: 1,
      pageSize: 1,
    })
    return get('/crm/dm/cust/change/apply/detail', { id: data[0].id })
  }
})

it("lists owners' meetings at risk, the most urgent first", async () => {
  const { data, totalCount } = await post('/poll/subject/warning/page', { pageNo: 1, pageSize: 3 })
  // Of 22 meetings the first page shows three: 18 hours left comes before 3 days, and 3 days
  // before 5.
  expect([totalCount, data.map((row: { hours: number; days: number }) => [row.hours, row.days])]).toEqual([
    22,
    [
      [18, 0],
      [0, 3],
      [0, 5],
    ],
  ])
})

it('pages signatures, and an audited one changes its list', async () => {
  const list = (checkStatus: number) => get('/sms/sign/manage/list', { communityName: '', checkStatus, page: 1, rows: 20 })
  const { rows, total } = await list(1)
  await post('/sms/sign/check/quick', { signId: rows[0].signId, checkStatus: 3, checkDesc: '' })
  // The total for status -1 is 12 after the audit, while the list for status 1, where the
  // signature was, is one shorter.
  expect([(await list(-1)).total, (await list(1)).total]).toEqual([12, total - 1])
})
