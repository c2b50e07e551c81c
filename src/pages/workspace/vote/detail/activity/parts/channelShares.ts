import type { OptionResult, ResultChannel } from '@/common/api/pollResults'
import { resultKinds } from '@/common/charts/optionResultPieModule'

const channels: { key: ResultChannel; name: string }[] = [
  { key: 'online', name: '网络' },
  { key: 'offline', name: '线下' },
  { key: 'voice', name: '电话' },
  { key: 'sms', name: '短信' },
  { key: 'yzk', name: '业主卡' },
]

/**
 * Returns the votes of one kind, such as "赞成", by channel, without the channels that have no figure. Returns undefined for an unknown
 * kind. "无数据", the chart's name for an option without votes, gives 0 for each channel.
 */
export function channelShares({ detail }: OptionResult, kindName: string) {
  if (kindName === '无数据') return channels.map(({ name }) => ({ name, count: 0, area: 0 }))
  const kind = resultKinds.find(({ name }) => name === kindName)
  return kind && channels.map(({ key, name }) => ({ name, ...detail?.[key]?.[kind.key] })).filter(({ count }) => count !== undefined)
}
