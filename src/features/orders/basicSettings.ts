import {
  type ChannelBasicConfig,
  orderContentConfigBasicOfflineGetPath,
  orderContentConfigBasicOfflineSetPath,
  orderContentConfigBasicPostnoticebannerGetPath,
  orderContentConfigBasicPostnoticebannerSetPath,
  orderContentConfigBasicSendmaterialsGetPath,
  orderContentConfigBasicSendmaterialsSetPath,
  orderContentConfigBasicVoicecheckGetPath,
  orderContentConfigBasicVoicecheckSetPath,
  orderContentConfigBasicVoiceGetPath,
  orderContentConfigBasicVoiceSetPath,
  type SavedBasicConfig,
} from '@/common/api/channelSettings'
import { endBeforeStart } from '@/common/utils/canGoOn'
import { storedValues } from './storedValues'

interface Unit {
  text: string
  value: number
}

interface ServiceChannel {
  getPath: string
  setPath: string
  openLabel: string
  /** Message if the user wants to offer the closed channel on the market. */
  closedHint: string
  /** Units by which the service is paid; the first is the usual one. */
  units: Unit[]
  /** Returns the text of a unit that the server has stored. */
  storedUnit: (settleMode: number) => string
  /** Places where the service is done, or where materials are fetched and brought. */
  places?: { label: string; hint: string; field: 'serviceLocation' | 'takePosition' | 'sendPosition' }[]
  /** Further fields of this channel, beside the fields that all channels have. */
  ownFields?: () => Partial<ChannelBasicConfig>
  leadersLabel: string
  /** Offers a keyboard without a decimal point for the pay. */
  wholePay?: boolean
  /** Lets `syncQuestion` name the time in question: "开始时间" or "结束时间". Left out: the question only says "时间". */
  namesEnds?: boolean
}

const day: Unit = { text: '天', value: 1 }
const hour: Unit = { text: '小时', value: 2 }
const time: Unit = { text: '次', value: 3 }
const recording: Unit = { text: '每通录音', value: 6 }

const textIn = (units: Unit[], otherwise: string) => (settleMode: number) =>
  units.find(({ value }) => value === settleMode)?.text ?? otherwise
const nowhere = () => ({ name: '', longitude: '', latitude: '' })
const community = { label: '小区位置', hint: '请输入小区位置', field: 'serviceLocation' } as const

/** Differences between the basic settings of an order's service channels. */
export const serviceChannels = {
  offline: {
    getPath: orderContentConfigBasicOfflineGetPath,
    setPath: orderContentConfigBasicOfflineSetPath,
    openLabel: '是否开通线下服务',
    closedHint: '请先开通上门服务',
    units: [day, hour, time],
    storedUnit: textIn([day, hour], '次'),
    places: [community],
    ownFields: () => ({
      serviceLocation: '',
      communityPosition: [],
      openPunchCard: false,
      punchCardRange: 1000,
      takePicture: false,
      startBeforeTakePicture: false,
    }),
    leadersLabel: '负责人员',
    namesEnds: true,
  },
  voice: {
    getPath: orderContentConfigBasicVoiceGetPath,
    setPath: orderContentConfigBasicVoiceSetPath,
    openLabel: '是否开通电话外呼服务',
    closedHint: '请先开通电话外呼服务',
    units: [
      { text: '投票数', value: 4 },
      { text: '通话分钟', value: 5 },
    ],
    storedUnit: (settleMode) => (settleMode === 4 ? '投票数' : '通话时间'),
    leadersLabel: '负责人员',
  },
  voicecheck: {
    getPath: orderContentConfigBasicVoicecheckGetPath,
    setPath: orderContentConfigBasicVoicecheckSetPath,
    openLabel: '是否开通外呼监票服务',
    closedHint: '请先开通电话监票服务',
    units: [recording],
    storedUnit: textIn([recording], ''),
    leadersLabel: '负责人员',
    wholePay: true,
  },
  postnoticebanner: {
    getPath: orderContentConfigBasicPostnoticebannerGetPath,
    setPath: orderContentConfigBasicPostnoticebannerSetPath,
    openLabel: '是否开通挂横幅/贴公告服务',
    closedHint: '请先开通挂横幅/贴公告服务',
    units: [hour, time],
    storedUnit: textIn([hour], '次'),
    places: [{ label: '取横幅/公告文件位置', hint: '请输入位置', field: 'takePosition' }, community],
    ownFields: () => ({ takePosition: nowhere(), communityPosition: [], serviceLocation: '' }),
    leadersLabel: '选择负责人员',
  },
  sendmaterials: {
    getPath: orderContentConfigBasicSendmaterialsGetPath,
    setPath: orderContentConfigBasicSendmaterialsSetPath,
    openLabel: '是否开通送物料服务',
    closedHint: '请先开通送物料服务',
    units: [hour, time],
    storedUnit: textIn([hour], '次'),
    places: [
      { label: '取物料位置', hint: '请输入取物料位置', field: 'takePosition' },
      { label: '送物料位置', hint: '请输入送物料位置', field: 'sendPosition' },
    ],
    ownFields: () => ({ takePosition: nowhere(), sendPosition: nowhere() }),
    leadersLabel: '选择负责人员',
  },
} satisfies Record<string, ServiceChannel>

/** Name of a service channel, as in the paths of its requests. */
export type ChannelName = keyof typeof serviceChannels

export const channelNamed = (name: ChannelName): ServiceChannel => serviceChannels[name]

export function blankSettings(channel: ChannelName): ChannelBasicConfig {
  const { units, ownFields } = channelNamed(channel)
  return {
    openChannel: false,
    workStartTime: '',
    workEndTime: '',
    syncProjectWorkStartTime: false,
    syncProjectWorkEndTime: false,
    leaders: [],
    amount: '0.00',
    onlineSettle: 2,
    settleMode: units[0].value,
    checkOrder: false,
    openMarket: false,
    stockCount: 0,
    serviceDescription: '',
    ...ownFields?.(),
  }
}

export const readSettings = (channel: ChannelName, stored: Partial<ChannelBasicConfig>) => storedValues(blankSettings(channel), stored)

/**
 * Returns the question whether to link the service's start or end time to the project's time. If the time is linked already (`isOn`),
 * the question is whether to unlink it.
 */
export function syncQuestion(channel: ChannelName, end: string, isOn: boolean): string {
  const { namesEnds } = channelNamed(channel)
  const what = `${isOn ? '取消' : '开启'}同步，服务${namesEnds ? end : '时间'}与活动${isOn ? '可不一致' : '保持一致'}`
  return namesEnds ? `${what}(确认后点击保存按钮生效)` : `${what}（确认后点击保存按钮生效）`
}

/** Returns a message if the service ends before its start. A time that follows the project's time isn't compared. */
export const faultOf = (settings: ChannelBasicConfig) =>
  settings.syncProjectWorkStartTime || settings.syncProjectWorkEndTime
    ? undefined
    : endBeforeStart(settings.workStartTime, settings.workEndTime)

export const settingsToSave = (settings: ChannelBasicConfig, goodsCode: string): SavedBasicConfig => ({
  ...settings,
  goodsCode,
  amount: String(settings.amount),
  leaders: settings.leaders.map(({ code }) => code),
})
