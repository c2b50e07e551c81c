// Phrases for calls and visits, statistics of the calls, and the numbers from which staff call.
import { requestClient } from '@/common/utils/request'

// --- Scripts, with questions and answers

export const csSpeedCraftGetPath = '/cs/speed/craft/get'
export const csSpeedCraftAddPath = '/cs/speed/craft/add'

/** 1 what telephonists say, 2 what canvassers say at the door, 3 questions and answers. */
export type SpeedCraftType = 1 | 2 | 3

export interface SpeedCraft {
  /** Rich text. */
  csSupportContent?: string
  /** When it was last changed. */
  modifyDate?: string
}

/** `projectKey` is the code of the activity. */
export const fetchSpeedCraft = (projectKey: string, contentType: SpeedCraftType) =>
  requestClient.get<SpeedCraft | null>(csSpeedCraftGetPath, { projectKey, contentType })
export const saveSpeedCraft = (body: { projectKey: string; contentType: SpeedCraftType; csSupportContent: string }) =>
  requestClient.post(csSpeedCraftAddPath, body)

// --- Numbers, recordings and statistics

export const csPhoneNumberListPath = '/cs/phone/number/list'
export const csYunCallRecordingPath = '/cs/yun/call/recording'
export const csAssignTelOpCallStatisticsPath = '/cs/assign/tel/op/call/statistics'

/** The numbers from which one can call through a channel. */
export interface OutboundNumberGroup {
  provider: number | string
  /** The channel's name. */
  providerMsg: string
  phoneNums?: { phoneNum: number | string; cityName?: string; authInfo?: string }[] | null
}

export const listOutboundNumbers = () => requestClient.get<OutboundNumberGroup[] | null>(csPhoneNumberListPath)

/** Work of a telephonist in a period; times in minutes. */
export interface OperatorCallStats {
  opCode: string
  /** Some telephonists have no name. */
  opName?: string
  callCount?: number
  workTime?: number
  callTime?: number
  /** Number of called households that have voted. */
  voteCount?: number
  /** Number of called households that took the ballot and haven't voted yet. */
  joinNotVoteCount?: number
  visitResultList?: { name: string; count: number }[] | null
}

/** `assignCode` is the code of the service order. */
export const fetchOperatorCallStatistics = (body: { assignCode: string; start: string; end: string }) =>
  requestClient.post<OperatorCallStats[] | null>(csAssignTelOpCallStatisticsPath, body)
