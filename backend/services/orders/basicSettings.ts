/*
 * Builds a pair of calls, one to read and one to save, for each kind of service channel. A save
 * replaces the stored settings and then carries them over to the order, whose channel list holds
 * just the open channels.
 */
import type { SavedBasicConfig } from '@/common/api/channelSettings'
import { serviceChannelKinds } from '@/common/api/serviceChannelKinds'
import { remove } from '../../collection'
import { staff } from '../../records/account/staff'
import { channel as newChannel, orderByCode, type ServiceOrder } from '../../records/market/orders'
import { basicSettings, channelPaths, settleUnits, type BasicSettings } from '../../records/orders/basicSettings'
import { fail, service, type Call, type Routes } from '../../service'

/** Updates the order's channel, which volunteers and the market see. */
function showOnOrder(order: ServiceOrder, type: number, settings: BasicSettings) {
  const known = order.channels.find((channel) => channel.type === type)
  const { openChannel, settleMode, amount, workStartTime, workEndTime, leaders, serviceDescription } = settings
  const { serviceLocation, communityPosition, takePosition, sendPosition } = settings
  // One open channel offered on the market is enough. This reads the stored settings, so the new
  // ones must be in the list before this function runs.
  order.onMarket = basicSettings.some((row) => row.goodsCode === order.code && row.openChannel && row.openMarket)
  remove(order.channels, (channel) => channel === known)
  // A closed channel stays off the order, while its settings are kept for the next time it opens.
  if (!openChannel) return
  // Starts from the channel as it was, so that fields the settings don't cover survive a save. The
  // days are the first ten characters of the times; an empty time falls back to the order's own
  // start or end.
  order.channels.push({
    ...(known ?? newChannel(type, 0, 0, false)),
    amount: Number(amount),
    settleModeText: settleUnits[settleMode] ?? '',
    workStartDay: workStartTime.slice(0, 10) || order.startTime,
    workEndDay: workEndTime.slice(0, 10) || order.endTime,
    workStartTime,
    leaders: leaders.map(({ phone = '' }) => ({ phone })),
    serviceDescription,
    serviceLocation,
    communityPosition,
    takePosition,
    sendPosition,
  })
  // The channel was added at the end, so sorting brings it back to its place by type.
  order.channels.sort((one, other) => one.type - other.type)
}

const settingsOf = (code: unknown, channel: string) => basicSettings.find((row) => row.goodsCode === code && row.channel === channel)

const routesOf = (type: number, channel: string): Routes => ({
  [`GET /order/content/config/basic/${channel}/get`]: ({ query }: Call) => settingsOf(query.goodsCode, channel) ?? null,

  [`POST /order/content/config/basic/${channel}/set`]: ({ body }: Call<SavedBasicConfig>) => {
    const order = orderByCode(body.goodsCode)
    const old = settingsOf(order.code, channel)
    // The present leaders come first, so one who is no longer on the staff can stay when settings
    // are saved again.
    const known = [...(old?.leaders ?? []), ...staff()]
    // An unknown code fails here, before anything is replaced.
    const leaders = body.leaders.map((code) => known.find((leader) => leader.code === code) ?? fail('负责人不存在'))
    const settings = { ...body, leaders, channel }
    remove(basicSettings, (row) => row === old)
    basicSettings.push(settings)
    showOnOrder(order, type, settings)
  },
})

export default service(Object.assign({}, ...serviceChannelKinds.map(({ code }) => routesOf(code, channelPaths[code]))) as Routes)
