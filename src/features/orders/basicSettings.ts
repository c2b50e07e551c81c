import {
  type ChannelBasicConfig,
  orderContentConfigBasicVoiceGetPath,
  orderContentConfigBasicVoiceSetPath,
  type SavedBasicConfig,
} from '@/common/api/channelSettings'
import { storedValues } from './storedValues'

interface ServiceChannel {
  getPath: string
  setPath: string
  openLabel: string
  /** Why it can't be offered on the market while it is closed. */
  closedHint: string
  /** What is paid for; the first is the usual one. */
  units: { text: string, value: number }[]
  /** How a unit reads that the server holds. */
  storedUnit: (settleMode: number) => string
}

/** What differs in the basic settings of an order's service channels. */
export const serviceChannels = {
  voice: {
    getPath: orderContentConfigBasicVoiceGetPath,
    setPath: orderContentConfigBasicVoiceSetPath,
    openLabel: '是否开通电话外呼服务',
    closedHint: '请先开通电话外呼服务',
    units: [{ text: '投票数', value: 4 }, { text: '通话分钟', value: 5 }],
    storedUnit: (settleMode) => (settleMode === 4 ? '投票数' : '通话时间'),
  },
} satisfies Record<string, ServiceChannel>

export type ChannelName = keyof typeof serviceChannels

export const blankSettings = (channel: ChannelName): ChannelBasicConfig => ({
  openChannel: false,
  workStartTime: '',
  workEndTime: '',
  syncProjectWorkStartTime: false,
  syncProjectWorkEndTime: false,
  leaders: [],
  amount: '0.00',
  onlineSettle: 2,
  settleMode: serviceChannels[channel].units[0].value,
  checkOrder: false,
  openMarket: false,
  stockCount: 0,
  serviceDescription: '',
})

/** Whether the period follows the project is always as the server says. */
export const readSettings = (channel: ChannelName, stored: Partial<ChannelBasicConfig>): Partial<ChannelBasicConfig> => ({
  ...storedValues(blankSettings(channel), stored),
  syncProjectWorkStartTime: !!stored.syncProjectWorkStartTime,
  syncProjectWorkEndTime: !!stored.syncProjectWorkEndTime,
})

export const settingsToSave = (settings: ChannelBasicConfig, goodsCode: string): SavedBasicConfig => ({
  ...settings,
  goodsCode,
  amount: String(settings.amount),
  leaders: settings.leaders.map(({ code }) => code),
})
