// Settings of an order's service channels. Each channel has basic settings, and most channels also have advanced ones.
import { requestClient } from '@/common/utils/request'
import type { NamedPosition, ServiceChannelItem } from './orderChannels'

type Id = number | string

// --- Basic settings

export const orderContentConfigBasicOfflineGetPath = '/order/content/config/basic/offline/get'
export const orderContentConfigBasicOfflineSetPath = '/order/content/config/basic/offline/set'
export const orderContentConfigBasicVoiceGetPath = '/order/content/config/basic/voice/get'
export const orderContentConfigBasicVoiceSetPath = '/order/content/config/basic/voice/set'
export const orderContentConfigBasicVoicecheckGetPath = '/order/content/config/basic/voicecheck/get'
export const orderContentConfigBasicVoicecheckSetPath = '/order/content/config/basic/voicecheck/set'
export const orderContentConfigBasicPostnoticebannerGetPath = '/order/content/config/basic/postnoticebanner/get'
export const orderContentConfigBasicPostnoticebannerSetPath = '/order/content/config/basic/postnoticebanner/set'
export const orderContentConfigBasicSendmaterialsGetPath = '/order/content/config/basic/sendmaterials/get'
export const orderContentConfigBasicSendmaterialsSetPath = '/order/content/config/basic/sendmaterials/set'

export interface ChannelBasicConfig {
  /** The service can be used. */
  openChannel: boolean
  /** "2026-12-31 09:00:00"; empty: not set. */
  workStartTime: string
  workEndTime: string
  /** Whether the service starts together with the project, and whether it ends with the project. */
  syncProjectWorkStartTime: boolean
  syncProjectWorkEndTime: boolean
  /** People in charge. */
  leaders: ChannelLeader[]
  /** Points for one unit. */
  amount: string
  /** 1 online, 2 offline. */
  onlineSettle: number
  /**
   * Unit that `amount` pays for: 1 a day, 2 an hour, 3 one turn of service ("次"), 4 a vote, 5 a minute on the phone, 6 a recording.
   */
  settleMode: number
  checkOrder: boolean
  /** Offered on the activity market. */
  openMarket: boolean
  stockCount: number
  /** Requirements for the people who serve. */
  serviceDescription: string

  // Fields of some channels only

  /** Name of the place of service. */
  serviceLocation?: string
  /** Longitude and latitude of the community. */
  communityPosition?: ServiceChannelItem['communityPosition']
  /** `takePosition` is where banners and material are fetched, `sendPosition` is where material is delivered. */
  takePosition?: NamedPosition | null
  sendPosition?: NamedPosition | null
  /** People who serve must sign in near the place of service, at most `punchCardRange` metres away. */
  openPunchCard?: boolean
  punchCardRange?: number
  takePicture?: boolean
  startBeforeTakePicture?: boolean
}

export interface ChannelLeader {
  /** The user's code. */
  code: string
  name: string
  phone?: string
}

export type SavedBasicConfig = Omit<ChannelBasicConfig, 'leaders'> & { goodsCode: string; leaders: string[] }

/** Each channel has its own `path`. */
export const getBasicConfig = (path: string, goodsCode: string) =>
  requestClient.get<Partial<ChannelBasicConfig> | null>(path, { goodsCode })
export const saveBasicConfig = (path: string, body: SavedBasicConfig) => requestClient.post(path, body)

// --- Advanced settings of the phone channel

export const orderContentConfigAdvancedVoiceGetPath = '/order/content/config/advanced/voice/get'
export const orderContentConfigAdvancedVoiceSetPath = '/order/content/config/advanced/voice/set'
const callChannelsPath = '/cs/v2/setting/call/channel/get'

/**
 * Highest number of calls to one phone number (`…CalledCount`) and to one household (`…VoterCount`), for the whole project and for one
 * day; null: no limit.
 */
export interface CallLimits {
  projectCalledCount: number | null
  projectVoterCount: number | null
  dayCalledCount: number | null
  dayVoterCount: number | null
}

export interface AdvancedCallConfig extends CallLimits {
  callChannels: Id[]
  /** Numbers from which telephonists call, by channel. */
  phones: { provider: Id; phones: Id[] }[]
  /** Buttons on a ballot that is taken by phone: 1 all buttons, 2 only the buttons that are set for the activity. */
  syncSubjectButton: number
  /** Owners who have voted get their vote code by SMS. */
  votedAutoPushSms: boolean
  smsTemplateCodes: Id[]
}

export interface CallChannelProvider {
  name: string
  value: Id
}

export const getAdvancedCallConfig = (goodsCode: string) =>
  requestClient.get<Partial<AdvancedCallConfig> | null>(orderContentConfigAdvancedVoiceGetPath, { goodsCode })
export const saveAdvancedCallConfig = (body: AdvancedCallConfig & { goodsCode: string }) =>
  requestClient.post(orderContentConfigAdvancedVoiceSetPath, body)
export const listCallChannels = () => requestClient.get<CallChannelProvider[] | null>(callChannelsPath)

// --- Advanced settings of the service at the door

export const orderContentConfigAdvancedOfflineGetPath = '/order/content/config/advanced/offline/get'
export const orderContentConfigAdvancedOfflineSetPath = '/order/content/config/advanced/offline/set'

export interface OfflineAdvancedConfig {
  /** Canvassers must enter the join code if the owner took a code at the visit. */
  checkJoinCode: boolean
  /** Buttons on a ballot that is taken at the door: 1 all buttons, 2 only the buttons that are set for the activity. */
  syncSubjectButton: number
}

export const getAdvancedOfflineConfig = (goodsCode: string) =>
  requestClient.get<Partial<OfflineAdvancedConfig> | null>(orderContentConfigAdvancedOfflineGetPath, { goodsCode })
export const saveAdvancedOfflineConfig = (body: OfflineAdvancedConfig & { goodsCode: string }) =>
  requestClient.post(orderContentConfigAdvancedOfflineSetPath, body)

// --- Who checks the recordings of new calls

export const orderContentConfigAdvancedVoicecheckGetPath = '/order/content/config/advanced/voicecheck/get'
export const orderContentConfigAdvancedVoicecheckSetPath = '/order/content/config/advanced/voicecheck/set'

export interface SuperviseAutoDispatchConfig {
  autoDispatchSwitch: boolean
  /** 1 one supervisor gets all new recordings, 2 several supervisors share them evenly. */
  autoDispatchMode: number
  /** Codes of the supervisors. */
  autoDispatchUsers: string[]
}

export const getAutoDispatch = (goodsCode: string) =>
  requestClient.get<Partial<SuperviseAutoDispatchConfig> | null>(orderContentConfigAdvancedVoicecheckGetPath, { goodsCode })
export const saveAutoDispatch = (body: SuperviseAutoDispatchConfig & { goodsCode: string }) =>
  requestClient.post(orderContentConfigAdvancedVoicecheckSetPath, body)
