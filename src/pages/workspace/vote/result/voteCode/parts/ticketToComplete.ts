import type { VoteCodeRecord } from '@/common/api/pollTickets'
import { handOver } from '@/runtime'

/** Ticket without a vote, for the page on which its ballot is entered. */
export const ticketToComplete = handOver<VoteCodeRecord>('CodeInputItemInfo')
