/*
 * Checks the household list of a questionnaire and the visits recorded at the door. Both tests
 * start from `query`, which filters nothing, and override single fields. The records are reset
 * before each test, because the second one changes them.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { PartakerHouse, PartakerHouseQuery } from '@/common/api/partakerHouses'
import { codeOf, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

/**
 * No filter is set, and a page of 100 is meant to hold all households, so that whole lists can be
 * compared.
 */
const query = {
  projectKey: 'WQ2001',
  queryCondition: '',
  partakeStatuses: [],
  sortType: 1,
  noOwnerLive: 0,
  visitResultList: [],
  pageNo: 1,
  pageSize: 100,
}
const find = async (asked: Partial<PartakerHouseQuery>): Promise<PartakerHouse[]> =>
  (await post('/wj/offline/partaker/house/page', { ...query, ...asked })).data

it('finds households by status and latest visit, in each order', async () => {
  const all = await find({})
  // Sort type 4 is the exact reverse of type 1.
  expect((await find({ sortType: 4 })).map(({ id }) => id)).toEqual(all.map(({ id }) => id).reverse())
  expect((await find({ sortType: 2 }))[0].totalHouseName).toBe('1幢2单元101室')
  // A -1 in the list switches the visit filter off, whatever else is in it.
  expect(await find({ visitResultList: [-1, 0, 101] })).toHaveLength(all.length)
  expect((await find({ visitResultList: [101] })).map(({ totalHouseName }) => totalHouseName)).toEqual(['1幢1单元301室'])
  expect(new Set((await find({ partakeStatuses: [3] })).map(({ voteStatus }) => voteStatus))).toEqual(new Set([3]))
})

it('a code that was handed out at a door marks its household, and serves no other household', async () => {
  const [one, other] = (await find({ partakeStatuses: [1] })) as [PartakerHouse, PartakerHouse]
  // Sends the code in small letters, while the search at the end of the test uses capitals.
  const visit = ({ id, houseId }: PartakerHouse, visitResult: number) =>
    codeOf('/wj/offline/visit/add', {
      projectKey: 'WQ2001',
      houseId,
      partakerId: id,
      voteCode: 'wa990001',
      visitResult,
      visitImages: null,
      visitVideos: null,
      remarks: '',
    })
  expect(await visit(one, 101)).toBe('0000')
  // The code now belongs to the first household, so another one can't use it. The first can still
  // vote with it, which raises its status to 4.
  expect(await visit(other, 101)).toBe('9999')
  expect(await visit(one, 100)).toBe('0000')
  expect((await find({ queryCondition: 'WA990001' })).map(({ id, voteStatus }) => [id, voteStatus])).toEqual([[one.id, 4]])
})
