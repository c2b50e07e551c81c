import type { VoterHouse } from '@/common/api/pollElectors'
import type { VoteCodeRecord } from '@/common/api/pollTickets'
import { hasVoted } from '@/features/canvass/countsInstead'

const voted = 3

/** Tells whether a house has voted since its ballot was opened. If the house had voted before, only a vote under a new code counts. */
export const hasVotedSince = (
  { joinStatus, joinCode = '' }: Partial<VoterHouse>,
  tickets: Pick<VoteCodeRecord, 'status' | 'joinCode'>[],
): boolean => {
  const held = String(joinCode).split('、')
  return tickets.some(({ status, joinCode: code = '' }) => status >= voted && (!hasVoted(joinStatus) || !held.includes(String(code))))
}
