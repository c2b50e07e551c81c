import type { VoteChannel } from '@/common/api/pollBallot'
import { type ListLookUp, useLookUp } from '@/mixins/saving/useLookUp'
import { isSameCode, joined } from './ticketForm'

interface StoredTicket {
  code?: string
  submissionCode?: string
  joinCode?: string
  status?: number
  voteType?: VoteChannel
  joinDate?: string
  useThisVote?: boolean
}

/** Ticket as it was sent. */
export interface SentTicket {
  /** Empty: the server was to assign a code. */
  joinCode?: string
  status: number
  voteType: VoteChannel
  /** True if the ticket was sent as the one that counts. Without this flag, the server may still make the ticket count. */
  basisFlag?: boolean
}

const isRecorded = (ticket: StoredTicket, { joinCode, status, voteType, basisFlag }: SentTicket) =>
  (!joinCode || isSameCode(ticket.joinCode, joinCode)) &&
  Number(ticket.status) === status &&
  Number(ticket.voteType ?? voteType) === voteType &&
  (!basisFlag || ticket.useThisVote === true)

/**
 * Returns the `findOutcome` of a ticket: finds a ticket that is new since the form opened, or a ticket whose status has changed since,
 * for instance from "joined" to "answered". Call when the form opens.
 */
export const findRecorded = <Sent extends object, Ticket extends StoredTicket>(
  list: () => Promise<Ticket[] | null | undefined>,
  ticketOf: (sent: Sent) => SentTicket,
): ListLookUp<Sent, Ticket> =>
  useLookUp(
    list,
    ({ code, submissionCode, status, joinDate }) => [code ?? submissionCode, status, joinDate].join(),
    (ticket, sent) => isRecorded(ticket, ticketOf(sent)),
  )

/**
 * Returns the code under which a correction is sent: the typed code or, if there is none, the code of the earlier ticket, unless that
 * ticket already holds a vote or an answer. Undefined: the server creates a second ticket.
 */
export const codeToCorrect = ({ status, joinCode }: StoredTicket, typedCode?: string) =>
  typedCode || (Number(status) === joined ? joinCode : undefined)
