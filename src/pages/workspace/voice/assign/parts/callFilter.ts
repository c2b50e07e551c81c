import type { CallVoterFilter } from '@/common/api/calls'
import { outcomesToFilter } from '@/features/canvass/visitOutcomes'

export const callStatuses = [
  { text: '全部', value: -1 },
  { text: '未拨打', value: 20 },
  { text: '已拨打', value: 99 },
]

/** How a visit or call may have ended. */
export const visitResults = [{ text: '未拜访', value: 0 }, ...outcomesToFilter]

/** Who was not called yet; what is searched for stands apart. */
export const usualChoices = (): Pick<CallVoterFilter, 'callStatus' | 'visitResults'> => ({ callStatus: 20, visitResults: null })
