/*
 * Tests how calls are counted by a search and shared out among telephonists. Counting and sharing
 * take the same search, so count tells beforehand how many calls a share can draw on, and loadOf
 * shows afterwards what a telephonist holds. The expected numbers rest on the records as reset
 * sets them up.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { CallAllocationSearch, TelephonistEntry } from '@/common/api/callAllocation'
import { addresses } from '../../records/communities/addresses'
import { canvassedCommunity } from '../../records/communities/communities'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

/**
 * The search that the tests start from. It leaves out calls that already have a telephonist, so
 * its count falls as calls are shared.
 */
const usual: CallAllocationSearch = {
  assignCode: 'GO2001',
  projectCode: 'VS1201',
  projectType: 1000,
  search: '',
  remarks: '',
  addressList: [],
  targetType: 1,
  voterStatus: [1, 2, 3],
  visitResultList: [],
  mistakePhoneFlag: 1,
  callLimit: 0,
  allocationFlag: 2,
  telUserCodeList: [],
  callType: 0,
  callTime: null,
  assignFlag: 0,
}
const count = (given: Partial<CallAllocationSearch> = {}): Promise<number> =>
  post('/cs/assign/allocation/count/get', { ...usual, ...given })
/**
 * Returns the calls not yet made, then all calls of the telephonist. The code must be on the list,
 * or the destructuring throws.
 */
const loadOf = async (code: string) => {
  const people: TelephonistEntry[] = await get('/cs/assign/tel/user/get', { assignCode: 'GO2001' })
  const { noCallCount, totalCount } = people.find(({ userCode }) => userCode === code)!
  return [noCallCount, totalCount]
}
const share = (userCode: string, num: number) => ({ assignTitle: '', callerAllocationDetailList: [{ userCode, nick: '', phone: '', num }] })

it('counts the calls that match all conditions of the search', async () => {
  expect(await count()).toBe(57)
  // The name of a unit can occur in more than one community, so the first step of the path has to
  // match too.
  const unit = addresses.find(({ name, path }) => name === '1幢1单元' && path[0] === canvassedCommunity.communityId)!
  // Neighbouring rows mostly differ by one condition, which shows what it does: a minimum area
  // cuts 苏曼青 from 8 to 3, and status 1 cuts the unit from 8 to 1. 罗佳宁 appears only after both
  // flags change, and vanishes again for a telephonist without these calls.
  const cases: [Partial<CallAllocationSearch>, number][] = [
    [{ search: '苏曼青' }, 8],
    [{ search: '苏曼青', minBuildArea: '200.00' }, 3],
    [{ search: '苏曼青', maxBuildArea: '100.00' }, 3],
    [{ addressList: [{ level: 4, addrId: unit.addrId }] }, 8],
    [{ addressList: [{ level: 4, addrId: unit.addrId }], voterStatus: [1] }, 1],
    [{ search: '罗佳宁' }, 0],
    [{ search: '罗佳宁', mistakePhoneFlag: 2, allocationFlag: 1 }, 2],
    [{ search: '罗佳宁', mistakePhoneFlag: 2, allocationFlag: 1, telUserCodeList: ['OP1101'] }, 0],
    [{ search: '顾淑兰', allocationFlag: 0, callType: 2, callTime: '2' }, 1],
    [{ search: '顾淑兰', allocationFlag: 0, callType: 1 }, 0],
    [{ remarks: '讼' }, 3],
    [{ search: '罗思远', overseeStatus: 2, voterStatus: [3] }, 1],
    [{ visitResultList: [102] }, 3],
  ]
  // A soft check goes on after a mismatch, so one run reports all wrong rows, each named by its
  // conditions.
  for (const [given, calls] of cases) expect.soft(await count(given), JSON.stringify(given)).toBe(calls)
})

it('takes shared calls off the waiting calls; calls that are already assigned get a new telephonist', async () => {
  const before = await loadOf('OP1104')
  await post('/cs/assign/call/allocation', { ...usual, ...share('OP1104', 20) })
  // 57 waiting calls less the 20 shared ones.
  expect(await count()).toBe(37)
  const [noCallCount, totalCount] = await loadOf('OP1104')
  expect([before, totalCount]).toEqual([[0, 0], 20])
  expect(noCallCount).toBeGreaterThan(0)

  const held = { allocationFlag: 1, telUserCodeList: ['OP1104'] }
  // Moves 5 of the 20 assigned calls: OP1104 keeps 15, OP1005 gets 5, and the 37 waiting calls
  // stay as they are.
  await post('/cs/assign/call/allocation', { ...usual, ...held, ...share('OP1005', 5) })
  expect([await count(), await count(held), (await loadOf('OP1005'))[1]]).toEqual([37, 15, 5])
  // One call more than the 37 that wait, so the share has to be refused.
  expect(await codeOf('/cs/assign/call/allocation', { ...usual, ...share('OP1005', 38) })).toBe('9999')
})
