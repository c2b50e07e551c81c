/*
 * Checks the life of a community through the HTTP calls: listing, creation, audit, visibility,
 * look-alikes and shares. One login serves the whole run, while the records are reset before each
 * test, so the fixed counts and ids hold in whatever order the tests run.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { mainCommunity } from '../../records/communities/communities'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const main = mainCommunity.communityId

it('pages by offset and by number show the same communities', async () => {
  // Offset 20 with size 20 is the second page of 20. Of 27 communities, 7 are left for it.
  const offset = await get('/res/community/getListByAgent', { communityName: '', checkStatus: -1, start: 20, size: 20 })
  const numbered = await get('/res/community/page', { search: '', pageNo: 2, pageSize: 20 })
  expect([offset.total, numbered.totalCount, numbered.totalPage]).toEqual([27, 27, 2])
  expect(offset.retLst).toEqual(numbered.data)
  expect(offset.retLst).toHaveLength(7)
})

it('a new community waits for its audit, which happens once', async () => {
  await post('/vote/res/createCommunity.do', {
    communityName: '湖滨花园东区',
    streetId: 0,
    contactPhone: '1',
    addrInfo: '1 号',
  })
  // Searches again on each call, so the same helper shows the record before and after the audit.
  // The old name still finds it later, because the audited name contains it.
  const find = async () => (await get('/res/community/page', { search: '湖滨花园东区', pageNo: 1, pageSize: 20 })).data[0]
  const { communityId, checkStatus } = await find()
  const audit = { communityId, communityName: '湖滨花园东区（一期）', checkDesc: '', checkStatus: 2 }
  const check = () => codeOf('/vote/res/checkCommuntityForMg.do', audit)
  // The elements are awaited from left to right: the first audit succeeds and moves the status
  // from 1 to 2, so the second is refused with 9999.
  expect([checkStatus, await check(), await check()]).toEqual([1, '0000', '9999'])
  expect(await find()).toMatchObject({ name: '湖滨花园东区（一期）', checkStatus: 2 })
  // `pop` takes the last entry, which is where the newly opened community is expected.
  expect((await get('/res/ma/auth/community/list')).pop()).toMatchObject({ communityId, communityName: '湖滨花园东区（一期）' })
})

it('toggles hidden, and sets what the mini program shows', async () => {
  const change = async (path: string, body = {}) => {
    await post(path, { communityId: main, ...body })
    const { state, showWechatMiniFlag } = await get('/res/community/detail', { id: main })
    return [state, showWechatMiniFlag]
  }
  expect(await change('/res/community/enable/change')).toEqual([0, true])
  expect(await change('/res/community/enable/change')).toEqual([1, true])
  // Sent twice with the same flag to show that this call sets a value, where the one above flips
  // it.
  for (let times = 0; times < 2; times++)
    expect(await change('/res/community/show/channel/change', { showFlag: false, channel: 2 })).toEqual([1, false])
})

it('finds look-alikes in the same street, including the community itself', async () => {
  const [{ streetId }] = (await get('/res/community/page', { search: '湖滨花园小区', pageNo: 1, pageSize: 20 })).data
  const names = async (name: string, street: number) =>
    (await get('/vote/res/guessDupCommunity.do', { name, streetId: street })).map((found: { name: string }) => found.name)
  // Without their endings both names come down to "湖滨", so each matches the other.
  expect(await names('湖滨花园小区', streetId)).toEqual(['湖滨花园', '湖滨花园小区'])
  expect(await names('湖滨花园小区', streetId + 1)).toEqual([])
  // "花园" consists of nothing but an ending. It is then compared whole, and both names contain it.
  expect(await names('花园', streetId)).toEqual(['湖滨花园', '湖滨花园小区'])
})

it('a share can only be ended where this is allowed', async () => {
  const shares = async () => (await get('/res/community/agent/relate', { community: main })).map(({ orgId }: { orgId: number }) => orgId)
  // The community id goes in as text here and as a number below. Both must find the same share.
  await post('/res/ma/community/share', { communityId: String(main), orgId: 4003 })
  expect(await shares()).toEqual([4001, 4002, 4003])
  // Tries to end all three shares. The one with 4002 doesn't allow it and has to be the only one
  // left.
  for (const orgId of [4001, 4002, 4003]) await post('/res/community/agent/relate/unbind', { communityId: main, orgId })
  expect(await shares()).toEqual([4002])
})
