import type { VoteCodeRecord } from '@/common/api/pollTickets'
import { handOver } from '@/runtime'

/** The ticket that has only joined and whose ballot is entered next. */
export const ticketToComplete = handOver<VoteCodeRecord>('CodeInputItemInfo')
