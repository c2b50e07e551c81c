import type { VoterHouse } from '@/common/api/pollElectors'
import type { VoteCodeRecord } from '@/common/api/pollTickets'
import { hasVoted } from '@/features/canvass/countsInstead'

const voted = 3

/** Whether a house has got a vote that it didn't have when its ballot was opened. A code that it held may have been used since. */
export const hasVotedSince = (
  { joinStatus, joinCode = '' }: Partial<VoterHouse>,
  tickets: Pick<VoteCodeRecord, 'status' | 'joinCode'>[],
): boolean => {
  const held = String(joinCode).split('、')
  return tickets.some(({ status, joinCode: code = '' }) => status >= voted && (!hasVoted(joinStatus) || !held.includes(String(code))))
}
