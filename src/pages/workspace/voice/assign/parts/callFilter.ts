import type { CallVoterFilter } from '@/common/api/calls'
import { outcomesToFilter } from '@/features/canvass/visitOutcomes'

export const callStatuses = [
  { text: '全部', value: -1 },
  { text: '未拨打', value: 20 },
  { text: '已拨打', value: 99 },
]

/** Results by which the list of owners can be filtered. */
export const visitResults = [{ text: '未拜访', value: 0 }, ...outcomesToFilter]

/** Returns the preset filter: owners who haven't been called yet. The search text isn't part of it. */
export const usualChoices = (): Pick<CallVoterFilter, 'callStatus' | 'visitResults'> => ({ callStatus: 20, visitResults: null })
