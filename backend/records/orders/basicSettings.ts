import type { ChannelBasicConfig } from '@/common/api/channelSettings'
import { collection } from '../../collection'
import { day } from '../../time'
import { staff } from '../account/staff'

/** The basic settings of one service channel of an order, by the channel's name in the paths. */
export interface BasicSettings extends ChannelBasicConfig {
  goodsCode: string
  channel: string
}

/** Orders that aren't among them have none yet. */
export const basicSettings = collection<BasicSettings>(() => [
  phone('GO2001', { leaders: staff().slice(0, 2), amount: '1.50', settleMode: 5, serviceDescription: '每天 9:00 至 20:00 拨打，按话术逐户通知，不得代业主作出表决。\n业主要求稍后联系的，当天回拨一次。' }),
  phone('GO2002', { leaders: staff().slice(2, 3), amount: '2.00' }),
  phone('GO2003', { openChannel: false }),
])

function phone(goodsCode: string, given: Partial<ChannelBasicConfig>): BasicSettings {
  return {
    ...{ goodsCode, channel: 'voice' },
    ...{ openChannel: true, workStartTime: day(-20, '09:00'), workEndTime: day(45, '20:00') },
    ...{ syncProjectWorkStartTime: false, syncProjectWorkEndTime: true },
    ...{ leaders: [], amount: '0.00', onlineSettle: 1, settleMode: 4 },
    ...{ checkOrder: false, openMarket: false, stockCount: 0, serviceDescription: '' },
    ...given,
  }
}
