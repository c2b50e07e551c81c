/*
 * Generates the service orders and lets projects add further ones. `order` derives a varied order
 * from its index, and the orders with fixed codes use such an order as a template whose fields
 * they override. `channel` supplies the services, with dates counted in days from today. Other
 * files pick orders by array position as well as by code, so new entries belong at the end.
 */
import type { MarketGoods } from '@/common/api/order'
import type { ServiceChannelItem } from '@/common/api/orderChannels'
import { serviceChannelKinds } from '@/common/api/serviceChannelKinds'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { fail } from '../../service'
import { date } from '../../time'
import { staff } from '../account/staff'
import { canvassedCommunity, communities, mainCommunity, thirdCommunity } from '../communities/communities'
import { regionPath } from '../communities/regions'

export const channelNames: Record<number, string> = Object.fromEntries(serviceChannelKinds.map(({ code, label }) => [code, label]))

/** A kind of help that a service order asks for. */
export interface ServiceChannel extends Omit<ServiceChannelItem, 'serviceStatus'> {
  leaders: { phone: string }[]
  /** Points for one unit. */
  amount: number
}

/** The services that volunteers and hired staff render for a vote, a survey or an inspection. */
export interface ServiceOrder extends Omit<MarketGoods, 'amount' | 'settleModeText' | 'openChannelsText'> {
  superCode: string
  /** 1000 vote, 1001 survey, 1002 inspection. */
  goodsType: number
  goodsTypeText: string
  /**
   * 0 for the generated orders of communities elsewhere.
   */
  communityId: number
  merchantName: string
  /**
   * 0 if the order has no city name, because the lookup by name then finds nothing.
   */
  cityId: number
  /** True if the activity market offers the order. */
  onMarket: boolean
  /**
   * Empty until the services of the order have been set up.
   */
  channels: ServiceChannel[]
}

type Kind = [goodsType: number, title: string, image: string, channels: number[]]

/**
 * `order` takes these rows in turn by `index % kinds.length`, so adding or moving a row changes
 * most generated orders. The numbers in the last column are channel types and need an entry in
 * `pay`.
 */
const kinds: Kind[] = [
  [1000, '上门收票', 'demo-community.svg', [1]],
  [1001, '物业服务满意度电话回访', 'demo-paper-2.svg', [2]],
  [1000, '业主大会投票上门引导与电话邀约', 'demo-paper-1.svg', [1, 2]],
  [1002, '公共区域承接查验', 'demo-lift-door.svg', [1]],
  [1000, '外呼录音监票', 'demo-paper-3.svg', [3]],
  [1000, '业主大会公告张贴与横幅悬挂', 'demo-community.svg', [4]],
  [1001, '加装电梯意见征询入户走访', 'demo-lift-panel.svg', [1, 3]],
  [1002, '电梯机房与轿厢专项检查', 'demo-lift-machine.svg', [1]],
]
const typeTexts: Record<number, string> = { 1000: '业主大会', 1001: '问卷调查', 1002: '评估监理' }

/**
 * Keyed by channel type. `channel` destructures the entry, so a type without one throws.
 */
const pay: Record<number, [amount: number, unit: string]> = {
  1: [180, '天'],
  2: [2.5, '通话分钟'],
  3: [2, '每通录音'],
  4: [60, '次'],
  5: [80, '次'],
}

/**
 * Types 3 and 5 have no text here, which leaves their `serviceDescription` undefined.
 */
const requirements: Record<number, string> = {
  1: '两人一组，佩戴工作牌，先说明来意再开始工作。现场情况拍照留存，当天完成录入。',
  2: '按话术逐户通知，不得代业主作出表决。',
  4: '东、南两个出入口各一条横幅，27 个单元门厅各一份公告，完成后拍照上传。',
}

/** Cities and communities of orders elsewhere. These communities belong to other organisations. */
const elsewhere = [
  ['宁波市', '甬江名邸'],
  ['宁波市', '月湖金茂府西区暨沿河商业联排'],
  ['南京市', '玄武湖畔'],
  ['南京市', '莲花嘉园'],
] as const

/**
 * Positions 0 to 46 are on the market and 47 to 76 are not; applications.ts and work.ts rely on
 * these positions. The callback uses `inspections` and `covers`, which are declared further down,
 * so it must not run before those lines have been evaluated.
 */
export const orders = collection<ServiceOrder>(() => [
  ...Array.from({ length: 47 }, (_, index) => order(index, true)),
  ...Array.from({ length: 30 }, (_, index) => order(47 + index, false)),
  {
    ...canvassOrder('GO2001', 'VS1201', 1000, '翠湖雅集第二次业主大会'),
    channels: [
      channel(1, -3, 20, false),
      channel(2, -3, 20, false),
      channel(3, 2, 20, false),
      channel(4, 3, 4, false),
      channel(5, -9, -2, false),
    ],
  },
  {
    ...canvassOrder('GO2002', 'WJ2001', 1001, '翠湖雅集物业服务满意度调查'),
    channels: [channel(1, -3, 20, false), channel(2, -3, 20, false)],
  },
  { ...canvassOrder('GO2003', 'PG2001', 1002, '翠湖雅集公共区域承接查验'), channels: [channel(1, -3, 20, false)] },
  // The services of this order haven't been set up yet.
  { ...canvassOrder('GO2004', 'VS1202', 1000, '小区东门改造方案表决'), channels: [] },
  ...inspections.map(([superCode, title], index) =>
    inspectionOrder(`GO${3001 + index}`, superCode, `${mainCommunity.communityName}${title}`, covers[index % covers.length]),
  ),
])

export const orderByCode = (code: unknown) => orders.find((order) => order.code === code) ?? fail('服务订单不存在')

/** Adds an order for a project that has none. The services of the order still have to be set up. */
export function addOrder(
  project: Pick<ServiceOrder, 'superCode' | 'goodsType' | 'goodsName' | 'goodsImage' | 'communityId' | 'communityName'>,
): ServiceOrder {
  // City and merchant are copied from the first order, so the collection must not be empty.
  const { cityId, cityName, merchantName } = orders[0]
  // The code is computed before the push: with the initial 89 orders the first one added is
  // GO5090, the next GO5091. Codes stay distinct as long as orders are only appended.
  const added: ServiceOrder = {
    ...project,
    cityId,
    cityName,
    merchantName,
    code: `GO${5001 + orders.length}`,
    goodsTypeText: typeTexts[project.goodsType],
    startTime: date(0),
    endTime: date(30),
    onMarket: false,
    channels: [],
  }
  orders.push(added)
  return added
}

/** Projects of every kind of inspection, assessment and supervision, as their orders call them. */
const inspections = [
  ['XC3001', '承接查验'],
  ['XC3002', '多区域承接查验'],
  ['KH3001', '物业服务季度考核'],
  ['KH3002', '物业服务月度评分'],
  ['KH3003', '所属街道物业项目考核'],
  ['KH3004', '设施设备专项考核'],
  ['JL3001', '资产监理'],
  ['JL3002', '物业服务监理'],
] as const

const covers = ['demo-lift-door.svg', 'demo-community.svg', 'demo-paper-3.svg', 'demo-lift-panel.svg', 'demo-lift-machine.svg']

function inspectionOrder(code: string, superCode: string, goodsName: string, cover: string): ServiceOrder {
  // Later spreads and fields win, so the community replaces that of the template. `order(3,
  // false)` contributes what isn't overridden, such as the merchant and `onMarket: false`.
  return {
    ...order(3, false),
    ...mainCommunity,
    code,
    superCode,
    goodsType: 1002,
    goodsTypeText: typeTexts[1002],
    goodsName,
    goodsImage: demoFile(cover),
    cityName: '杭州市',
    channels: [channel(1, -12, 48, false)],
    startTime: date(-12),
    endTime: date(48),
  }
}

/** Returns an order of the canvassed community. */
function canvassOrder(code: string, superCode: string, goodsType: number, goodsName: string): ServiceOrder {
  // The dates and the image stay those of `order(1, false)`: it runs from day -2 to day 3. Callers
  // set `channels` themselves, otherwise the template's telephone channel would remain.
  return {
    ...order(1, false),
    ...canvassedCommunity,
    code,
    superCode,
    goodsType,
    goodsTypeText: typeTexts[goodsType],
    goodsName,
    cityName: '杭州市',
  }
}

function order(index: number, onMarket: boolean): ServiceOrder {
  const cities: Record<string, number> = {
    杭州市: regionPath('浙江省', '杭州市')[1].id,
    宁波市: regionPath('浙江省', '宁波市')[1].id,
    南京市: regionPath('江苏省', '南京市')[1].id,
  }
  const [goodsType, title, image, types] = kinds[index % kinds.length]
  // Every twelfth order on the market only brings material to the spot.
  const channels = onMarket && index % 12 === 9 ? [5] : types
  // Every fourth order on the market is elsewhere, and `index >> 2` steps through the list: index
  // 3 takes the first entry, 7 the second, 15 the fourth, 19 the first again. applications.ts uses
  // position 15 for its order of another organisation.
  const far = onMarket && index % 4 === 3 ? elsewhere[(index >> 2) % elsewhere.length] : undefined
  // The third community has no houses to canvass: the next community takes its place.
  const home = communities.slice(index % communities.length).find(({ communityId }) => communityId !== thirdCommunity.communityId)!
  const communityName = far?.[1] ?? home.name
  // Every eleventh order has no city name, the first at index 10. This covers orders elsewhere
  // too, as at index 43.
  const cityName = index % 11 === 10 ? '' : (far?.[0] ?? '杭州市')
  // Starts lie between three days ago and five days ahead, and the end follows 4 to 9 days later.
  // Index 20 gives start 2 - 3 = -1 and end -1 + 4 + 2 = 5.
  const start = (index % 9) - 3
  const end = start + 4 + (index % 6)
  // The P at the start of `superCode` is what orderedActivities.ts looks for. `index % 8 === 6`
  // makes channels unpaid, which always meets the seventh row of `kinds` while that table has
  // eight rows.
  return {
    code: `G${10001 + index}`,
    superCode: `P${10001 + index}`,
    goodsType,
    goodsTypeText: typeTexts[goodsType],
    goodsName: channels[0] === 5 ? `${communityName}表决票与宣传折页配送` : `${communityName}${title}`,
    goodsImage: demoFile(image),
    communityId: far ? 0 : home.communityId,
    communityName,
    merchantName: index % 7 === 5 ? '' : '和润物业湖墅片区运营中心',
    cityId: cities[cityName] ?? 0,
    cityName,
    startTime: date(start),
    endTime: date(end),
    onMarket,
    channels: channels.map((type) => channel(type, start, end, index % 8 === 6)),
  }
}

/** Returns the staff who answer questions about a channel. */
export const channelLeaders = (type: number) => staff().slice(0, type === 1 ? 2 : 1)

/**
 * `start` and `end` are day offsets from today, negative for the past. An unpaid channel gets
 * amount 0 but keeps its unit text.
 */
export function channel(type: number, start: number, end: number, unpaid: boolean): ServiceChannel {
  const [amount, settleModeText] = pay[type]
  const depot = { name: '湖墅南路 268 号物业服务中心一层仓库', longitude: '120.1551', latitude: '30.2741' }
  // The image is found by position, `type - 1`, while the name is found by code, so
  // `serviceChannelKinds` must list its kinds in the order of their codes, starting at 1. Types 4
  // and 5 have a place to collect material, and only type 5 also has a place to deliver it.
  return {
    type,
    typeText: channelNames[type],
    image: demoFile(`channel-${serviceChannelKinds[type - 1].key}.svg`),
    amount: unpaid ? 0 : amount,
    settleModeText,
    workStartDay: date(start),
    workEndDay: date(end),
    workStartTime: date(start),
    serviceDescription: requirements[type],
    communityPosition: type === 1 ? ['120.1551', '30.2741'] : undefined,
    serviceLocation: type === 1 ? '' : undefined,
    takePosition: type >= 4 ? depot : undefined,
    sendPosition: type === 5 ? { name: '小区东门岗亭', longitude: '120.1562', latitude: '30.2748' } : undefined,
    leaders: channelLeaders(type).map(({ phone }) => ({ phone })),
  }
}
