// Calls: what telephonists say, whom they reach and from which numbers.

// --- Scripts, with questions and answers

export const csSpeedCraftGetPath = '/cs/speed/craft/get'
export const csSpeedCraftAddPath = '/cs/speed/craft/add'

// --- Numbers, recordings and statistics

export const csPhoneNumberListPath = '/cs/phone/number/list'
export const csYunCallRecordingPath = '/cs/yun/call/recording'
export const csAssignTelOpCallStatisticsPath = '/cs/assign/tel/op/call/statistics'
