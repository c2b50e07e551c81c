import type { AppliedChannel } from '@/common/api/order'

/** Tabs of the user's applications. Page addresses name a tab by its position. */
export const orderTabs = [
  { label: '全部', applyStatus: [1, 2, 3, 4, 5] },
  { label: '已通过', applyStatus: [3] },
  { label: '待审核', applyStatus: [1] },
  { label: '待确认', applyStatus: [2] },
  { label: '已取消', applyStatus: [4, 5] },
]

export const applyStatusColors: Record<number, string> = { 1: '#FF7C10', 2: '#1890ff', 3: '#26C165', 4: '#6D7278', 5: '#6D7278' }

export interface ChannelGroup {
  title: string
  color: string
  /** Shows the reviewer's reason, if there is one: some of these channels may have been refused. */
  takesFeedback: boolean
  channels: AppliedChannel[]
}

const granted = 3

/** Groups the channels of an application. After an approval, granted and refused channels are separate groups. */
export function channelGroups(applyStatus: number, channels: AppliedChannel[]): ChannelGroup[] {
  if (applyStatus !== granted) return [{ title: '服务内容', color: '#333', takesFeedback: true, channels }]
  const isGranted = ({ serviceStatus }: AppliedChannel) => serviceStatus === granted
  const groups: ChannelGroup[] = [
    { title: '已通过', color: '#58A55C', takesFeedback: false, channels: channels.filter(isGranted) },
    { title: '已驳回', color: 'var(--bad)', takesFeedback: true, channels: channels.filter((channel) => !isGranted(channel)) },
  ]
  return groups.filter((group) => group.channels.length)
}
