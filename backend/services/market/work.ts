/*
 * Counts and lists the work of the calling user. Both routes start from own and therefore agree on
 * which rows belong to the user; the list then joins each row with its order for the names.
 */
import type { ServiceWorkItem } from '@/common/api/order'
import { orders } from '../../records/market/orders'
import { work } from '../../records/market/work'
import { pageOf, service, type Call } from '../../service'

/** Returns the orders that the user serves or has served, except for orders whose channels were all taken back from the user. */
const own = ({ user }: Pick<Call, 'user'>) =>
  work.filter(({ opId, channels, formerChannels }) => opId === user.opId && (channels.length > 0 || !formerChannels?.length))

export default service({
  'GET /order/service/work/count': (call) => {
    const rows = own(call)
    const endNum = rows.filter(({ ended }) => ended).length
    return { total: rows.length, noEndNum: rows.length - endNum, endNum }
  },

  'GET /order/service/work/list': (call) => {
    // The query carries text: "true" selects rows that have not ended, "false" those that have,
    // and a missing value matches no row.
    const rows = own(call).filter(({ ended }) => String(!ended) === call.query.valid)
    const items = rows.map(({ goodsCode, channels }): ServiceWorkItem => {
      const order = orders.find(({ code }) => code === goodsCode)!
      const { goodsName, goodsImage, communityName, merchantName } = order
      // Names the channels held in the work row, in the sequence of the order's channels.
      const openChannelsText = order.channels.filter(({ type }) => channels.includes(type)).map(({ typeText }) => typeText)
      return { goodsCode, goodsName, goodsImage, communityName, merchantName, openChannelsText }
    })
    return pageOf(items, call.query)
  },
})
