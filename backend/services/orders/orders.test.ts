/*
 * Tests orders from several sides: opening and closing a channel, counting a visit at the door,
 * and saving settings again. One test goes through the records themselves and checks that orders,
 * projects and work refer to each other correctly. Calls and direct looks at the records are
 * mixed, since both see the same data. That data is reset before each test.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { ChannelBasicConfig } from '@/common/api/channelSettings'
import type { OperatorVisitStats } from '@/common/api/pollElectors'
import type { ServiceOrder } from '@/common/api/orderChannels'
import { goodsTypes } from '@/common/api/serviceChannelKinds'
import { households } from '../../records/communities/households'
import { applications } from '../../records/market/applications'
import { orderByCode, orders } from '../../records/market/orders'
import { work } from '../../records/market/work'
import { channelPaths } from '../../records/orders/basicSettings'
import { call, get, login, post, reset } from '../../testing/calls'
import { date } from '../../time'

beforeAll(() => login())
beforeEach(reset)

/**
 * A complete set of settings for an open channel. Leaders are given by code, and empty times let
 * the channel take over the days of the order.
 */
const settings = {
  openChannel: true,
  workStartTime: '',
  workEndTime: '',
  syncProjectWorkStartTime: false,
  syncProjectWorkEndTime: false,
  leaders: ['OP1004'],
  amount: '80',
  onlineSettle: 2,
  settleMode: 3,
  checkOrder: false,
  openMarket: false,
  stockCount: 0,
  serviceDescription: '',
}

it('volunteers can apply for a channel while it is open', async () => {
  // Asks as a volunteer, not as a manager, and gives undefined when the order has no channel of
  // type 5.
  const material = async () => {
    const { channels }: ServiceOrder = await get('/order/good/service/channel/detail', {
      goodsCode: 'GO2004',
      market: 'true',
      master: 'false',
    })
    return channels!.find(({ type }) => type === 5)
  }
  // The given values come last and so override the common settings.
  const set = (given: object) => post('/order/content/config/basic/sendmaterials/set', { ...settings, goodsCode: 'GO2004', ...given })
  expect(await material()).toBeUndefined()
  await set({ takePosition: { name: '东门仓库' } })
  // Status 1 means that the user can still apply. The amount was sent as '80' and must come back
  // as a number.
  expect(await material()).toMatchObject({ serviceStatus: 1, amount: 80, settleModeText: '次', takePosition: { name: '东门仓库' } })
  await set({ openChannel: false })
  expect(await material()).toBeUndefined()
})

it('a visit at the door counts for the canvasser who made it', async () => {
  // The span covers today from the first to the last second, so it includes the visit saved below.
  const span = { subjectCode: 'VS1201', startVoteDate: `${date(0)} 00:00:00`, endVoteDate: `${date(0)} 23:59:59` }
  const own = async () =>
    ((await post('/poll/visit/offline/state', span)) as OperatorVisitStats[]).find(({ opCode }) => opCode === 'OP1001')!
  const before = await own()
  // House names can repeat across communities, so the community is part of the search.
  const { custCode, houseId } = households.find(({ houseName, communityId }) => houseName === '1幢1单元102室' && communityId === 3031)!
  await post('/poll/visit/goHouse/save', {
    subjectCode: 'VS1201',
    visitCustCode: custCode,
    visitHouseCode: houseId,
    visitResult: 101,
    joinCode: 'K99001',
    basisFlag: false,
    visitRemark: '',
    tagList: [],
    visitImage: [],
  })
  // Comparing the whole row shows that the other numbers stay the same while the visits and those
  // without a vote go up by one.
  expect(await own()).toEqual({ ...before, visitNum: before.visitNum! + 1, notVoteNum: before.notVoteNum! + 1 })
  expect((await post('/poll/visit/offline/op', span))[0]).toMatchObject({
    opName: '沈嘉宁',
    visitHouse: '102室',
    visitBuildUnit: '1幢1单元',
  })
})

it('every order leads to a vote, a survey or an inspection that opens, and all work leads to an order', async () => {
  // Each type of order has its own call to open the project. The full call is used, since its
  // reply carries the code even when the project can't be opened.
  const opened: Record<number, (code: string) => ReturnType<typeof call>> = {
    [goodsTypes.vote]: (code) => call('GET', `/poll/manage/subject/total/detail?subjectCode=${code}`),
    [goodsTypes.survey]: (code) => call('GET', `/wj/survey/info?surveyCode=${code}`),
    [goodsTypes.inspection]: (code) => call('POST', '/eval/assign/info', { code }),
  }
  const answers = await Promise.all(
    orders.map(async ({ code, goodsType, superCode }) => [code, superCode, (await opened[goodsType](superCode)).reply.code]),
  )
  // Comparing with an empty list makes a failure print the orders concerned.
  expect(answers.filter(([, , answer]) => answer !== '0000')).toEqual([])
  const known = new Set(orders.map(({ code }) => code))
  expect([...work, ...applications].filter(({ goodsCode }) => !known.has(goodsCode))).toEqual([])
  // If a project had several orders, only the first would ever be found.
  expect(new Set(orders.map(({ goodsType, superCode }) => `${goodsType} ${superCode}`)).size).toBe(orders.length)
})

it('saving unchanged settings changes nothing about the offer of a channel', async () => {
  for (const { code } of orders.filter(({ channels }) => channels.length)) {
    // Reads the order anew at each call. A missing description and an empty one count as the same,
    // because saving may turn one into the other.
    const offered = () =>
      orderByCode(code).channels.map(({ type, amount, settleModeText, workStartDay, workEndDay, leaders, serviceDescription }) => ({
        type,
        amount,
        settleModeText,
        workStartDay,
        workEndDay,
        leaders,
        serviceDescription: serviceDescription || '',
      }))
    const before = [orderByCode(code).onMarket, offered()]
    // The paths are collected before the first save, as each save takes a channel out of the list
    // and puts it back.
    for (const path of orderByCode(code).channels.map(({ type }) => `/order/content/config/basic/${channelPaths[type]}`)) {
      const { leaders, ...saved }: ChannelBasicConfig = await get(`${path}/get`, { goodsCode: code })
      // Reading gives leaders as records, but saving expects their codes.
      await post(`${path}/set`, { ...saved, leaders: leaders.map((leader) => leader.code) })
    }
    expect([orderByCode(code).onMarket, offered()]).toEqual(before)
  }
})
