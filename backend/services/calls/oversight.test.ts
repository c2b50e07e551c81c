/*
 * Checks how recordings are searched and shared among supervisors, against fixed figures of the
 * prepared records. The first test varies one search form condition by condition; the second
 * assigns recordings and reads the result from the counts per supervisor. A change to the prepared
 * recordings changes these numbers.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { OverseeSearchForm, OverseeUser } from '@/common/api/callOversight'
import { addresses } from '../../records/communities/addresses'
import { canvassedCommunity } from '../../records/communities/communities'
import { codeOf, get, login, post, reset } from '../../testing/calls'
import { date } from '../../time'

beforeAll(() => login())
beforeEach(reset)

/**
 * Status 0 is a condition too: it leaves out the one recording with status 1, which makes 23 of
 * 24.
 */
const usual: OverseeSearchForm = {
  assignCode: 'GO2001',
  projectCode: 'VS1201',
  projectType: 1000,
  search: '',
  addressList: [],
  visitResultList: [],
  remarks: '',
  allocationFlag: 0,
  userCodeList: [],
  startDate: '',
  endDate: '',
  overseeStatus: 0,
}
const count = (given: Partial<OverseeSearchForm> = {}): Promise<number> =>
  post('/cs/assign/oversee/allocation/count', { ...usual, ...given })
const share = (userCode: string, num: number) => ({ assignTitle: '', callerAllocationDetailList: [{ userCode, nick: '', phone: '', num }] })

it('counts the recordings that match all conditions of the search', async () => {
  const placeOf = (name: string) => {
    const { level, addrId } = addresses.find((place) => place.name === name && place.path[0] === canvassedCommunity.communityId)!
    return { level, addrId }
  }
  // Some cases complement each other: 12 recordings from today on and 11 up to yesterday make the
  // 23 of the usual search.
  const cases: [Partial<OverseeSearchForm>, number][] = [
    [{}, 23],
    [{ overseeStatus: null }, 24],
    [{ overseeStatus: 1 }, 1],
    [{ overseeStatus: 2 }, 0],
    [{ allocationFlag: 2 }, 19],
    [{ allocationFlag: 1, userCodeList: ['OP1301'] }, 2],
    [{ search: '13800007722' }, 2],
    [{ addressList: [placeOf('西苑')] }, 10],
    [{ addressList: [placeOf('5幢1单元101室'), placeOf('6幢')] }, 2],
    [{ visitResultList: [314, 310] }, 4],
    [{ remarks: '周末' }, 0],
    [{ startDate: `${date(0)} 00:00:00` }, 12],
    [{ endDate: `${date(-1)} 23:59:59` }, 11],
  ]
  // `expect.soft` goes on after a mismatch, and the message names the search that failed.
  for (const [given, recordings] of cases) expect.soft(await count(given), JSON.stringify(given)).toBe(recordings)
})

it('assigns the unassigned recordings first', async () => {
  // Asks for exactly as many as are unassigned, so the next count is 0 only if those were handed
  // out first.
  await post('/cs/assign/oversee/allocation', { ...usual, ...share('OP1303', 19) })
  expect(await count({ allocationFlag: 2 })).toBe(0)
  // Moves five of the 19 to another supervisor, which explains the 14 and the 5 at the end of the
  // list below.
  await post('/cs/assign/oversee/allocation', { ...usual, allocationFlag: 1, userCodeList: ['OP1303'], ...share('OP1302', 5) })
  const people: OverseeUser[] = await get('/cs/assign/oversee/user/get', { assignCode: 'GO2001' })
  expect(people.map(({ noOverseeCount, totalCount }) => [noOverseeCount, totalCount])).toEqual([
    [0, 0],
    [2, 3],
    [2, 2],
    [5, 5],
    [14, 14],
  ])
  // Asks for 24 where the search finds 23, so the request is refused.
  expect(await codeOf('/cs/assign/oversee/allocation', { ...usual, ...share('OP1303', 24) })).toBe('9999')
})
