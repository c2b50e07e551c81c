import type { ChannelBasicConfig } from '@/common/api/channelSettings'
import { collection } from '../../collection'
import { channelLeaders, orders, type ServiceChannel, type ServiceOrder } from '../market/orders'

/** The basic settings of one service channel of an order. `channel` is the channel's name in the paths. */
export interface BasicSettings extends ChannelBasicConfig {
  goodsCode: string
  channel: string
}

/** Names of the channels in the paths, by channel code. */
export const channelPaths: Record<number, string> = { 1: 'offline', 2: 'voice', 3: 'voicecheck', 4: 'postnoticebanner', 5: 'sendmaterials' }

/** Units by which the work of a channel is paid. The settle mode is the index of the unit. */
export const settleUnits = ['', '天', '小时', '次', '投票数', '通话分钟', '每通录音']

/** Basic settings of the channels of all orders. Channels without an entry still have to be set up. */
export const basicSettings = collection<BasicSettings>(() =>
  orders.flatMap((order) => order.channels.map((channel) => settingsOf(order, channel))),
)

function settingsOf(
  { code: goodsCode, onMarket: openMarket }: ServiceOrder,
  { type, amount, settleModeText = '', ...channel }: ServiceChannel,
): BasicSettings {
  const { workStartDay, workEndDay, serviceDescription = '', serviceLocation, communityPosition, takePosition, sendPosition } = channel
  return {
    goodsCode,
    channel: channelPaths[type],
    openChannel: true,
    openMarket,
    workStartTime: `${workStartDay} 09:00:00`,
    workEndTime: `${workEndDay} 18:00:00`,
    syncProjectWorkStartTime: false,
    syncProjectWorkEndTime: true,
    leaders: channelLeaders(type),
    amount: amount.toFixed(2),
    onlineSettle: 2,
    settleMode: settleUnits.indexOf(settleModeText),
    checkOrder: false,
    stockCount: 0,
    serviceDescription,
    serviceLocation,
    communityPosition,
    takePosition,
    sendPosition,
  }
}
