/** Results of the last contact with a house, by which calls can be searched. */
export const visitResults: { label: string; value: number }[] = [
  { value: 0, label: '未拜访' },
  { value: 101, label: '上门-已领未投' },
  { value: 102, label: '上门-不领票' },
  { value: 104, label: '上门-没找到业主' },
  { value: 105, label: '上门-非自住' },
  { value: 106, label: '上门-计划其他渠道投票' },
  { value: 108, label: '上门-计划电话投票' },
  { value: 109, label: '上门-计划其他投票' },
  { value: 319, label: '电话-需要邮寄' },
  { value: 325, label: '电话-委托代投' },
  { value: 303, label: '电话-未接通(含:停关机、无人接听、电话忙音等)' },
  { value: 305, label: '电话-已接通稍后联系(接通后业主主动挂断、业主要求稍后联系)' },
  { value: 306, label: '电话-已投票' },
  { value: 318, label: '电话-已通知(已向业主告知会议相关事宜)' },
  { value: 320, label: '电话-计划纸质投票' },
  { value: 322, label: '电话-计划其他投票' },
  { value: 314, label: '电话-拒绝业主认证(业主不投票或业主拒绝认证)' },
  { value: 310, label: '电话-号码错误(含空号、非本人、业主认证错误)' },
  { value: 317, label: '电话-已拨打' },
  { value: 200, label: '邮寄-已邮寄' },
  { value: 201, label: '邮寄-已签收' },
  { value: 401, label: '短信-发送成功' },
  { value: 402, label: '短信-发送失败' },
  { value: 501, label: '线上-确认参会未表决' },
  { value: 902, label: '系统-业主信息变更' },
  { value: 935, label: '系统-批量业主变更' },
]

/** Results without "voted by phone": a household that has voted by phone usually isn't called again. */
export const resultsBeforeCall = visitResults.filter(({ value }) => value !== 306)
