/*
 * Checks how households are found and how their residents and phone numbers change through the
 * HTTP calls. Helpers turn a readable house name into the household, whose code the calls for
 * residents and activities need. The records are reset before each test, so the expected counts
 * belong to the untouched data.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { mainCommunity } from '../../records/communities/communities'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const main = mainCommunity.communityId
/**
 * Searches the main community unless `more` says otherwise, since its fields are spread last and
 * override the defaults. With 100 rows a page, every result expected here fits on one page.
 */
const houses = async (name: string, more = {}) =>
  (await post('/crm/dm/cust/list', { communityId: main, name, tagCodeList: [], pageNo: 1, pageSize: 100, ...more })).data
/**
 * Takes the first match, so the text has to be specific enough to put the wanted house first.
 */
const house = async (name: string) => (await houses(name))[0]
const persons = (code: string) => get('/crm/dm/house/owner/list', { custCode: code })

it.each([
  [{}, 45],
  [{ name: '5幢1单元' }, 6],
  [{ name: '陈慕华' }, 3],
  [{ name: '13800007316' }, 1],
  [{ tagCodeList: ['HT05', 'HT03'] }, 3],
  [{ communityId: 3002 }, 8],
  [{ communityId: 3003 }, 0],
  [{ communityId: null }, 58],
])('households found by %j: %i', async (asked, count) => {
  // The name may match a house, an owner or a phone number, and one of several tags is enough. A
  // community of null covers all communities that the user is authorised for.
  expect(await houses('', asked)).toHaveLength(count)
})

it('a group of the community narrows the list of households', async () => {
  const groups = await get('/vote/res/getAddrNodeById.do', { id: main })
  // `Promise.all` keeps the order of the groups, so the counts can be compared by position.
  const counts = await Promise.all(groups.map(async ({ id }: { id: number }) => (await houses('', { groupId: id })).length))
  // 12 + 12 + 12 + 9 = 45, the number of all households in the community: each belongs to one
  // group.
  expect(counts).toEqual([12, 12, 12, 9])
})

it('houses that get the same person count as houses of the same owner', async () => {
  const [one, other] = [await house('商铺C'), await house('商铺E')]
  const others = async () => (await post('/ballot/prediction/multiple/house', { custCode: one.code })).isMultiple
  const before = await others()
  const person = { name: '冯远', roleType: 1, headImg: '', phoneNums: ['13800002233'] }
  // The first house is named twice, in `houseId` and in `houseIds`, and must still get the person
  // once.
  await post('/crm/dm/house/owner/add', { ...person, houseId: one.houseId, houseIds: [one.houseId, other.houseId] })
  expect([before, await others()]).toEqual([false, true])

  // A new resident is added at the end. The code read from one house is valid for the same person
  // in the other.
  const { code } = (await persons(other.code)).owners.at(-1)
  // Only the first house is listed, so the new name must not reach the second, although the person
  // has the same code there.
  await post('/crm/dm/house/owner/modify', { ...person, name: '冯远山', code, custCodes: [one.code] })
  expect([(await house('商铺C')).ownerName, (await house('商铺E')).ownerName].map((names) => names.split('/').at(-1))).toEqual([
    '冯远山',
    '冯远',
  ])
  await post('/crm/dm/house/owner/delete', { code, custCodes: [one.code, other.code] })
  expect(await houses('冯远')).toEqual([])
  // A form that is still open doesn't bring the removed person back.
  expect(await codeOf('/crm/dm/house/owner/modify', { ...person, code, custCodes: [one.code] })).toBe('9999')
})

it("a number leaves the house's own numbers once a person gets it", async () => {
  const { code } = await house('3幢2单元1702室')
  const { owners, phoneNums } = await persons(code)
  const { name, role, phoneNums: own } = owners[0]
  // The form sends the complete list of the person's numbers: the existing ones and those that so
  // far belonged to the house alone.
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
  // The existing numbers keep their `auth` value, and the number taken over from the house starts
  // with false.
  expect(after.owners[0].phoneNums).toEqual([...own, { phoneNum: '13800007316', auth: false }])
})

it('households name the running activities that they take part in', async () => {
  const text = async (name: string) =>
    post('/crm/modify/involve/activity/list', { communityId: main, custCodeList: [(await house(name)).code] })
  // The pattern also fixes the order: meetings are named before surveys.
  expect(await text('7幢1单元402室')).toMatch(/选聘物业服务企业.*满意度调查/)
  expect(await text('11幢1单元201室')).toBeNull()
})
