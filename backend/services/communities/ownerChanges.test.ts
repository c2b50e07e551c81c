/*
 * Checks how requests to change owners, tenants or areas are counted, audited and carried out.
 * Each test finds a waiting request, audits it and then reads the result back through the
 * household, request or vote report calls. The records are reset before each test, because an
 * audited request can't be used again.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { mainCommunity } from '../../records/communities/communities'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const main = mainCommunity.communityId
/**
 * A page of 200 rows is larger than any count expected here. An empty list of communities means
 * all of them.
 */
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

it('counts the waiting changes', async () => {
  const counts = [
    await get('/crm/dm/cust/change/count'),
    (await list(1)).totalCount,
    (await list(1, [main])).totalCount,
    (await list(2, [main])).totalCount,
  ]
  // The count for the desk equals the total of the list with status 1. The main community has 24
  // of those 128.
  expect(counts).toEqual([128, 128, 24, 23])
})

it('a change that has passed reaches only the chosen houses', async () => {
  const [{ id }] = (await list(1, [main])).data
  const change = await get('/crm/dm/cust/change/apply/detail', { id })
  const { baseVoterHouseLst: own } = await get('/ballot/prediction/multiple/house', { addrId: change.houseId })
  expect(own).toHaveLength(3)
  // Picks the parking space, one of the owner's three houses. The house of the request itself
  // needn't be listed, as it is always included.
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

  const rows = (await post('/crm/dm/cust/list', { communityId: main, name: '陈慕华', pageNo: 1, pageSize: 100 })).data
  // The house of the request gets both the names and the area. The parking space gets the names
  // but keeps its 12.72, and the third house, which wasn't chosen, keeps everything.
  expect(rows.map((row: Record<string, unknown>) => [row.houseName, row.ownerName, row.buildArea])).toEqual([
    ['3幢2单元1702室', '陈慕华/陈国栋', 91.02],
    ['7幢1单元402室', '陈慕华', 104.18],
    ['地下一层 B1-0316 车位', '陈慕华/陈国栋', 12.72],
  ])
  const { owners } = await get('/crm/dm/house/owner/list', { custCode: chosen.custCode })
  // Names and numbers are matched by position. The number that the owner already had keeps its
  // `auth` value, and the new one starts with false.
  expect(owners.map((owner: { phoneNums: unknown }) => owner.phoneNums)).toEqual([
    [{ phoneNum: '13800006027', auth: true }],
    [{ phoneNum: '13800001288', auth: false }],
  ])
  expect(await get('/crm/dm/cust/change/apply/detail', { id })).toMatchObject({
    checkStatus: 2,
    finalName: body.ownerName,
    checkerName: '沈嘉宁',
  })
  // One of the 128 waiting requests is done.
  expect(await get('/crm/dm/cust/change/count')).toBe(127)
  // The same audit again is refused, since the request now has status 2.
  expect(await codeOf('/crm/dm/cust/change/check', body)).toBe('9999')
})

it('a tenant joins the household, and the owner stays', async () => {
  const { id, custCode, totalName, oldTotalName } = await firstOf(3)
  // Status 4 leaves the request open, so the approval that follows is still accepted.
  await post('/crm/dm/cust/change/check', { id, checkStatus: 4 })
  // Sends the owner's name, as the form does for a tenant. It must not replace the tenant's name
  // from the request.
  await post('/crm/dm/cust/change/check', { id, checkStatus: 2, ownerName: oldTotalName })
  const { owners } = await get('/crm/dm/house/owner/list', { custCode })
  expect(owners.at(-1)).toMatchObject({ name: totalName, role: 3 })
  expect(owners[0].name).toBe(oldTotalName)
})

it('a changed area counts in a running vote, for a house that has voted and for another that has not, but not in a vote that has ended', async () => {
  const areas = async (subjectCode: string) => {
    const [{ voteArea, totalRightsArea, areaPercent }] = (await get('/poll/manage/subject/vote/report', { subjectCode })).reportList
    return [voteArea, totalRightsArea, areaPercent]
  }
  const ended = await areas('VS1024')
  // 1346.6 of 2499.6 is 53.87%.
  expect(await areas('P10001')).toEqual([1346.6, 2499.6, '53.87%'])
  const [hasVoted, hasNot] = [70021, 70022]
  await post('/crm/dm/cust/change/check', { id: hasVoted, checkStatus: 2, buildArea: '169.7' })
  // This house has voted, so its 100 extra count in both the voted and the total area: 1446.6 of
  // 2599.6 is 55.65%.
  expect(await areas('P10001')).toEqual([1446.6, 2599.6, '55.65%'])
  await post('/crm/dm/cust/change/check', { id: hasNot, checkStatus: 2, buildArea: '23.4' })
  // This house hasn't voted, so only the total shrinks, by 50. The share rises to 1446.6 of
  // 2549.6, or 56.74%.
  expect(await areas('P10001')).toEqual([1446.6, 2549.6, '56.74%'])
  expect(await areas('VS1024')).toEqual(ended)
})

/**
 * Gets the first waiting request of a kind with its details. The detail call leaves out the id, so
 * it is added back for the audit.
 */
async function firstOf(identityType: number) {
  const { data } = await post('/crm/dm/cust/change/record', {
    checkStatus: 1,
    identityType,
    communityIds: [main],
    pageNo: 1,
    pageSize: 1,
  })
  const [{ id }] = data
  return { ...(await get('/crm/dm/cust/change/apply/detail', { id })), id }
}
