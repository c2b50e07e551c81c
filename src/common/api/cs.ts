// Calls: what telephonists say, whom they reach and from which numbers.
import { requestClient } from '@/common/utils/request'

// --- Scripts, with questions and answers

export const csSpeedCraftGetPath = '/cs/speed/craft/get'
export const csSpeedCraftAddPath = '/cs/speed/craft/add'

export const fetchSpeedCraft = <T = unknown>(query: object) => requestClient.get<T>(csSpeedCraftGetPath, query)
export const saveSpeedCraft = <T = unknown>(body: object) => requestClient.post<T>(csSpeedCraftAddPath, body)

// --- Numbers, recordings and statistics

export const csPhoneNumberListPath = '/cs/phone/number/list'
export const csYunCallRecordingPath = '/cs/yun/call/recording'
export const csAssignTelOpCallStatisticsPath = '/cs/assign/tel/op/call/statistics'

export const fetchOperatorCallStatistics = <T = unknown>(body: object) => requestClient.post<T>(csAssignTelOpCallStatisticsPath, body)
