import type { VoteChannel } from '@/common/api/pollBallot'

/** Names of the channels through which votes arrive. */
export const voteChannels: Record<VoteChannel, string> = { 1: '网络', 2: '上门', 3: '电话', 4: '短信', 5: '政府平台' }
