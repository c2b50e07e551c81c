import type { VoteRecordFilter } from '@/common/api/pollTickets'
import { voteChannels } from '@/features/meetings/voteChannels'

/** Returns a filter that shows all households. */
export const blankFilter = (subjectCode: string): VoteRecordFilter => ({
  subjectCode,
  search: '',
  status: undefined,
  voteChannel: undefined,
  joinCode: '',
  startDate: '',
  endDate: '',
  repeatVote: false,
})

/** States of a household in the meeting. The filter sends the number as text. */
export const electorStates = [
  { value: '1', text: '未参会' },
  { value: '2', text: '已参会未表决' },
  { value: '3', text: '已投票' },
  { value: '4', text: '待唱票' },
]

export const channels = Object.entries(voteChannels).map(([value, text]) => ({ value, text }))
