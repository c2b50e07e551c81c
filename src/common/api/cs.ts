// What staff say on the phone and at the door, whom they reach and from which numbers.
import { requestClient } from '@/common/utils/request'

// --- Scripts, with questions and answers

export const csSpeedCraftGetPath = '/cs/speed/craft/get'
export const csSpeedCraftAddPath = '/cs/speed/craft/add'

/** What canvassers say at the door, as rich text; `projectKey` is the code of the activity. */
export const fetchSpeedCraft = (projectKey: string) =>
  requestClient.get<{ csSupportContent?: string } | null>(csSpeedCraftGetPath, { projectKey, contentType: 2 })

// --- Numbers, recordings and statistics

export const csPhoneNumberListPath = '/cs/phone/number/list'
export const csYunCallRecordingPath = '/cs/yun/call/recording'
export const csAssignTelOpCallStatisticsPath = '/cs/assign/tel/op/call/statistics'
