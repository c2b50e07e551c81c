import { listElectorTickets, type TicketBinding, type VoteCodeRecord } from '@/common/api/pollTickets'
import type { ListLookUp } from '@/mixins/saving/useLookUp'
import { countsInstead } from '@/features/canvass/countsInstead'
import { codeToCorrect, findRecorded } from '@/features/tickets/recordedTicket'
import { isSameCode, joined, voted } from '@/features/tickets/ticketForm'

export const listTickets = async (electorCode: string) => (await listElectorTickets(electorCode)).data ?? []

type Recording = Pick<TicketBinding, 'joinCode' | 'voteType' | 'basisFlag'> & {
  /** Missing if the ticket is sent with its ballot. */
  status?: number
}

/** Returns the look-up that finds a recorded ticket after a lost response. Call when the form of the ticket opens. */
export const findTicket = <Sent extends Recording>(electorCode: string): ListLookUp<Sent, VoteCodeRecord> =>
  findRecorded(
    async () => (await listElectorTickets(electorCode)).data,
    (sent) => ({ status: voted, ...sent }),
  )

/**
 * Returns the ticket that corrects an earlier attempt. If both tickets hold a vote with different codes, the user is asked which vote
 * counts, unless the form already says that the new one does.
 */
export async function correctedTicket<Sent extends Recording>(sent: Sent, earlier: VoteCodeRecord): Promise<Sent> {
  const joinCode = codeToCorrect(earlier, sent.joinCode) ?? ''
  const isSecond = earlier.status !== joined && sent.status !== joined && !isSameCode(earlier.joinCode, joinCode)
  return { ...sent, joinCode, basisFlag: sent.basisFlag || (isSecond && (await countsInstead())) }
}
