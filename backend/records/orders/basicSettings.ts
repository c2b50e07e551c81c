import type { ChannelBasicConfig } from '@/common/api/channelSettings'
import { collection } from '../../collection'
import { day } from '../../time'
import { staff } from '../account/staff'
import { orders, type ServiceChannel } from '../market/orders'

/** The basic settings of one service channel of an order, by the channel's name in the paths. */
export interface BasicSettings extends ChannelBasicConfig {
  goodsCode: string
  channel: string
}

/** How paths name the channels, by their codes. */
export const channelPaths: Record<number, string> = { 1: 'offline', 2: 'voice', 3: 'voicecheck', 4: 'postnoticebanner', 5: 'sendmaterials' }

/** Orders that aren't among them have none yet. */
export const basicSettings = collection<BasicSettings>(() => [
  phone('GO2001', { leaders: staff().slice(0, 2), amount: '1.50', settleMode: 5, serviceDescription: '每天 9:00 至 20:00 拨打，按话术逐户通知，不得代业主作出表决。\n业主要求稍后联系的，当天回拨一次。' }),
  phone('GO2002', { leaders: staff().slice(2, 3), amount: '2.00' }),
  phone('GO2003', { openChannel: false }),
  ...orders
    .filter(({ code }) => /^GO(2001|2002|30)/.test(code))
    .flatMap(({ code, channels }) => channels.filter(({ type }) => type !== 2).map((channel) => asOffered(code, channel))),
])

const phone = (goodsCode: string, given: Partial<ChannelBasicConfig>): BasicSettings => settings(goodsCode, 'voice', { onlineSettle: 1, settleMode: 4, ...given })

const settleModes: Record<string, number> = { 天: 1, 小时: 2, 次: 3, 每通录音: 6 }

/** A channel that was set up as volunteers see it. */
function asOffered(goodsCode: string, { type, amount, settleModeText = '', workStartDay, workEndDay, serviceDescription = '', ...channel }: ServiceChannel): BasicSettings {
  const { serviceLocation, communityPosition, takePosition, sendPosition } = channel
  return settings(goodsCode, channelPaths[type]!, {
    ...{ workStartTime: `${workStartDay} 09:00:00`, workEndTime: `${workEndDay} 18:00:00` },
    ...{ leaders: staff().slice(0, type === 1 ? 2 : 1), amount: amount.toFixed(2), settleMode: settleModes[settleModeText], serviceDescription },
    ...{ serviceLocation, communityPosition, takePosition, sendPosition },
  })
}

function settings(goodsCode: string, channel: string, given: Partial<ChannelBasicConfig>): BasicSettings {
  return {
    ...{ goodsCode, channel },
    ...{ openChannel: true, workStartTime: day(-20, '09:00'), workEndTime: day(45, '20:00') },
    ...{ syncProjectWorkStartTime: false, syncProjectWorkEndTime: true },
    ...{ leaders: [], amount: '0.00', onlineSettle: 2, settleMode: 1 },
    ...{ checkOrder: false, openMarket: false, stockCount: 0, serviceDescription: '' },
    ...given,
  }
}
