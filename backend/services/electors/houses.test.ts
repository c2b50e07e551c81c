/*
 * Checks the house search through the service calls: which houses a filter finds, in which order,
 * and how the address tree narrows them. The login happens once, while the records are reset
 * before each test, so the expected names depend on the seeded records alone.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { VisitHouseQuery, VoterHouse } from '@/common/api/pollElectors'
import { canvassedCommunity } from '../../records/communities/communities'
import { get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

/**
 * The defaults ask for one page of 100, so that a short result means few matches and not a cut
 * page. Whatever a test passes overrides them.
 */
const houses = async (asked: Partial<VisitHouseQuery> = {}): Promise<VoterHouse[]> =>
  (await post('/poll/visit/house/page', { subjectCode: 'VS1201', search: '', pageNo: 1, pageSize: 100, ...asked })).data
const names = async (asked: Partial<VisitHouseQuery>) => (await houses(asked)).map(({ houseName }) => houseName)

// Codes match despite case and spaces, as ' k10316 ' shows. Some rows belong together: orderColumn
// 2 reverses the three houses of the same search, and 商铺C appears in the last row but drops out
// under excludeLived. 1幢2单元101室 turns up for visitAction 1 and 2, so these filters overlap.
it.each([
  [{ search: ' k10316 ' }, ['1幢1单元101室']],
  [{ search: '13800007712' }, ['1幢1单元101室']],
  [{ search: '苏曼青' }, ['1幢2单元302室', '5幢1单元101室', '商铺A&B']],
  [{ search: '苏曼青', orderColumn: 2 }, ['商铺A&B', '5幢1单元101室', '1幢2单元302室']],
  [{ search: '1幢1单元', orderColumn: 4 }, ['202', '201', '101', '302', '102', '301'].map((house) => `1幢1单元${house}室`)],
  [{ rightsStatus: 2 }, ['1幢1单元302室']],
  [{ rightsStatus: 3 }, ['1幢2单元101室']],
  [{ search: '1幢2单元', visitAction: 1 }, ['1幢2单元101室']],
  [{ search: '1幢2单元1', visitAction: 2 }, ['1幢2单元101室', '1幢2单元102室']],
  [{ search: '1幢1单元2', visitAction: 3 }, ['1幢1单元202室']],
  [{ search: '1幢1单元', visitAction: 4 }, ['1幢1单元101室', '1幢1单元201室']],
  [{ visitResult: [102, 310] }, ['1幢2单元102室', '2幢1单元101室']],
  [{ search: '1幢1单元', voteResult: [2, 4] }, ['1幢1单元101室', '1幢1单元202室']],
  [{ search: '商铺', excludeLived: 1 }, ['商铺A&B', '商铺D（转角）']],
  [{ search: '1幢2单元2', tagCodeList: ['HT01'] }, ['1幢2单元201室']],
  [{ search: '商铺', tagCodeList: ['-1'] }, ['商铺A&B', '商铺C', '商铺D（转角）']],
])('houses found by %j', async (asked, found) => {
  // toEqual compares the order as well, which the orderColumn rows rely on.
  expect(await names(asked)).toEqual(found)
})

it('a group, a building or a unit narrows the list of houses', async () => {
  // Each level is asked for with the addrId of the first entry of the level above.
  const below = async (addrId: number) => (await get('/vote/res/getNextBuildInfoByAddrId.do', { addrId })).retLst
  const [group] = await below(canvassedCommunity.communityId)
  const [building] = await below(group.addrId)
  const [unit] = await below(building.addrId)
  // Checking the names first shows a changed address tree before the counts below fail.
  expect([group.name, building.name, unit.name]).toEqual(['东苑', '1幢', '1单元'])
  // Promise.all keeps the order of its input, so the counts line up as group, building, unit.
  const counts = await Promise.all([group, building, unit].map(async ({ addrId }) => (await houses({ addrId })).length))
  expect(counts).toEqual([24, 12, 6])
})
