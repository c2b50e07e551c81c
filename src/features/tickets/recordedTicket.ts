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

/** A ticket as it was sent. */
export interface SentTicket {
  /** Empty: the server was to give one. */
  joinCode?: string
  status: number
  voteType: VoteChannel
  /** It was made the one that counts. Any other may come to count, too. */
  basisFlag?: boolean
}

const isRecorded = (ticket: StoredTicket, { joinCode, status, voteType, basisFlag }: SentTicket) =>
  (!joinCode || isSameCode(ticket.joinCode, joinCode)) &&
  Number(ticket.status) === status &&
  Number(ticket.voteType ?? voteType) === voteType &&
  (!basisFlag || ticket.useThisVote === true)

/**
 * For the `creates` of a ticket: the one that has come since, or one that had only joined and has gone on. To be called when the
 * form opens.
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

/** For the `replaces` of a ticket: one that has only joined takes the correction. Where it is cast already, a second one comes. */
export const codeToCorrect = ({ status, joinCode }: StoredTicket, typedCode?: string) =>
  typedCode || (Number(status) === joined ? joinCode : undefined)
