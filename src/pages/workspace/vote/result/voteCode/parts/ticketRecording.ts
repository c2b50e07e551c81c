import { listElectorTickets, type TicketBinding, type VoteCodeRecord } from '@/common/api/pollTickets'
import type { ListLookUp } from '@/mixins/saving/useLookUp'
import { countsInstead } from '@/features/canvass/countsInstead'
import { codeToCorrect, findRecorded } from '@/features/tickets/recordedTicket'
import { isSameCode, joined, voted } from '@/features/tickets/ticketForm'

export const listTickets = async (electorCode: string) => (await listElectorTickets(electorCode)).data ?? []

type Recording = Pick<TicketBinding, 'joinCode' | 'voteType' | 'basisFlag'> & { /** Left out: with its ballot. */ status?: number }

/** What came of a ticket whose answer got lost. To be called when its form opens. */
export const findTicket = <Sent extends Recording>(electorCode: string): ListLookUp<Sent, VoteCodeRecord> =>
  findRecorded(
    async () => (await listElectorTickets(electorCode)).data,
    (sent) => ({ status: voted, ...sent }),
  )

/** A ticket as it is sent once more where an earlier try has arrived. Of two that are cast the wrong one must not go on counting. */
export async function correctedTicket<Sent extends Recording>(sent: Sent, earlier: VoteCodeRecord): Promise<Sent> {
  const joinCode = codeToCorrect(earlier, sent.joinCode) ?? ''
  const isSecond = earlier.status !== joined && sent.status !== joined && !isSameCode(earlier.joinCode, joinCode)
  return { ...sent, joinCode, basisFlag: sent.basisFlag || (isSecond && (await countsInstead())) }
}
