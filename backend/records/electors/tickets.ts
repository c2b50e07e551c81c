import { randomUUID } from 'node:crypto'
import type { TicketDeletion, VoteCodeRecord, VoteResults } from '@/common/api/pollTickets'
import { collection } from '../../collection'
import { now } from '../../time'
import { meetings } from '../meetings/activities'
import { demoBallot } from './demoBallots'
import { demoHistory } from './demoHistories'
import { electors, type Elector } from './electors'
import { countVote } from './voteCounts'

/** A ballot that an elector has received or cast, usually with a join code. `ballot` holds the choices, if they are known. */
export interface Ticket extends Omit<VoteCodeRecord, 'statusText' | 'voteTypeText'> {
  subjectCode: string
  electorCode: string
  ballot?: VoteResults
  signImage?: string
  voiceUrl?: string
}

/** Tickets of all electors. Each elector's tickets are in the order in which they came. */
export const tickets = collection<Ticket>(() => {
  // Meetings without votes get their counts from these tickets. The other meetings keep their counts: not all their voters are known.
  const empty = meetings.filter(({ turnout }) => turnout.every(({ votes }) => votes === 0)).map(({ code }) => code)
  return electors.flatMap((elector, index) => {
    const own = (demoHistory(elector, index).tickets ?? []).map((ticket, place) =>
      newTicket(elector, {
        code: `T${index}-${place}`,
        ballot: ticket.status === 3 ? demoBallot(elector.subjectCode, index + place) : undefined,
        ...ticket,
      }),
    )
    if (empty.includes(elector.subjectCode)) countVote(elector, own, 1)
    return own
  })
})

/** Deleted tickets, with the reason and the proofs. */
export const deletedTickets = collection<Ticket & Omit<TicketDeletion, 'electorCode' | 'voteCode'>>(() => [])

export const ticketsOf = ({ code }: Elector) => tickets.filter(({ electorCode }) => electorCode === code)

export type TicketPlan = Pick<Ticket, 'status' | 'voteType'> & Partial<Ticket>

export const newTicket = (elector: Elector, given: TicketPlan): Ticket => ({
  code: `T${randomUUID().slice(0, 8)}`,
  joinCode: '',
  joinDate: now(),
  subjectCode: elector.subjectCode,
  electorCode: elector.code,
  useThisVote: false,
  tempVote: false,
  overseeNoPass: false,
  ...given,
})
