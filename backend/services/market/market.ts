/*
 * Lists the orders that are on the market as cards and tells what a code leads to. The list is
 * filtered first, then turned into cards and paged; the code routes search several record lists
 * and fall back on the share codes.
 */
import type { MarketGoods } from '@/common/api/order'
import { orders, type ServiceOrder } from '../../records/market/orders'
import { qrcodeLogins } from '../../records/account/qrcodeLogins'
import { qrcodeRequests } from '../../records/account/qrcodeRequests'
import { shareCodes } from '../../records/market/shareCodes'
import { meetings } from '../../records/meetings/activities'
import { surveys } from '../../records/surveys/surveys'
import { fail, pageOf, service } from '../../service'

/** Returns an order as a card with the pay of the requested channel, or else of the first channel. */
function card({ channels, ...order }: ServiceOrder, channelType: number): MarketGoods {
  // Without a requested channel the number is NaN, which equals no type, so the first channel is
  // used. An order therefore needs at least one channel.
  const { amount, settleModeText } = channels.find(({ type }) => type === channelType) ?? channels[0]
  return { ...order, amount, settleModeText, openChannelsText: channels.map(({ typeText }) => typeText) }
}

const shared = (code: unknown) => shareCodes.find((entry) => entry.code === code)

export default service({
  'GET /order/good/market/list': ({ query }) => {
    const { search = '', cityCode, serviceChannel } = query
    // A missing, zero or non-numeric city code turns the city filter off, as does an empty channel
    // for the channel filter.
    const found = orders.filter(
      (order) =>
        order.onMarket &&
        (order.goodsName + order.communityName).includes(search.trim()) &&
        (!Number(cityCode) || order.cityId === Number(cityCode)) &&
        (!serviceChannel || order.channels.some(({ type }) => type === Number(serviceChannel))),
    )
    return pageOf(
      found.map((order) => card(order, Number(serviceChannel))),
      query,
    )
  },

  'GET /order/share/type': ({ query }) => {
    // The first match wins, so a code found among the logins is never looked up further down.
    if (qrcodeLogins.some(({ key }) => key === query.code)) return 'appQrcodeLogin'
    if (qrcodeRequests.some(({ key }) => key === query.code)) return 'appQrcodeAuth'
    if (meetings.some(({ code }) => code === query.code)) return 'subjectExperience'
    if (surveys.some(({ code }) => code === query.code)) return 'surveyExperience'
    return (shared(query.code) ?? fail('无法识别该码')).type
  },

  'GET /order/goods/code/byshare': ({ query }) => shared(query.code)?.goodsCode ?? fail('分享的活动不存在'),
})
