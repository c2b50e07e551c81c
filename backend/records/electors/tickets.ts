import { randomUUID } from 'node:crypto'
import type { TicketDeletion, VoteCodeRecord, VoteResults } from '@/common/api/pollTickets'
import { collection } from '../../collection'
import { now } from '../../time'
import { meetings } from '../meetings/activities'
import { demoBallot } from './demoBallots'
import { demoHistory } from './demoHistories'
import { electors, type Elector } from './electors'
import { countVote } from './voteCounts'

/** A vote code in the hands of an elector, with the ballot once that is known. */
export interface Ticket extends Omit<VoteCodeRecord, 'statusText' | 'voteTypeText'> {
  subjectCode: string
  electorCode: string
  ballot?: VoteResults
  signImage?: string
  voiceUrl?: string
}

/** In the order in which they came. */
export const tickets = collection<Ticket>(() => {
  // Other meetings tell of more votes than those of the households known here.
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

/** What was deleted, why, and the proofs for it. */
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
