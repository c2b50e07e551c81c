import { randomInt } from 'node:crypto'
import { fail } from '../../service'
import { now } from '../../time'
import type { Household } from '../communities/households'
import { meetingByCode } from '../meetings/activities'
import { cents } from '../meetings/rates'
import { electors, type Elector } from './electors'
import { newTicket, tickets, ticketsOf, type Ticket, type TicketPlan } from './tickets'
import { countVote } from './voteCounts'

/** Changes the tickets or the area of an elector, and updates the counts of the meeting. */
export function changeTickets<Result>(elector: Elector, change: () => Result): Result {
  countVote(elector, ticketsOf(elector), -1)
  try {
    return change()
  } finally {
    countVote(elector, ticketsOf(elector), 1)
  }
}

/** Changes the area of a house, also in the meetings that haven't ended. */
export function changeArea(household: Household, buildArea: number): void {
  household.buildArea = buildArea
  for (const elector of electors.filter((other) => other.household === household)) {
    const { endDate, turnout } = meetingByCode(elector.subjectCode)
    if (endDate <= now()) continue
    for (const range of turnout) range.totalArea = cents(range.totalArea + buildArea - elector.area)
    changeTickets(elector, () => (elector.area = buildArea))
  }
}

/** Returns the elector's own ticket with this code, or undefined. Fails if another elector has the code. */
function ticketWithCode({ code, subjectCode }: Elector, joinCode: string): Ticket | undefined {
  const ticket = tickets.find((other) => other.subjectCode === subjectCode && other.joinCode === joinCode)
  if (ticket && ticket.electorCode !== code) fail(`投票码${joinCode}已被其他选民使用`)
  return ticket
}

/** Makes this ticket the only ticket of the elector that counts. */
function useTicket(elector: Elector, ticket: Ticket): void {
  for (const other of ticketsOf(elector)) other.useThisVote = other === ticket
}

/** Stores a vote in the ticket with its code, or in a new ticket. With status 2, the ticket stays without a vote. */
export function castVote(elector: Elector, { joinCode, useThisVote, ...vote }: TicketPlan & { joinCode: string }): Ticket {
  const known = joinCode ? ticketWithCode(elector, joinCode) : undefined
  if (known && known.status !== 2) fail(`投票码${joinCode}已投票，不能重复使用`)
  return changeTickets(elector, () => {
    const ticket = known ?? newTicket(elector, { ...vote, joinCode: joinCode || freeCode(elector.subjectCode) })
    if (known) Object.assign(known, vote, { joinDate: now() })
    else tickets.push(ticket)
    if (useThisVote) useTicket(elector, ticket)
    return ticket
  })
}

/**
 * Records a ballot that was handed out at the door. With `voted`, the ballot was also taken back filled in. Without a code, the ballot
 * belongs to the elector's latest ticket, if there is one.
 */
export function handOut(elector: Elector, joinCode: string, voted: boolean, useThisVote: boolean): void {
  const known = joinCode ? ticketWithCode(elector, joinCode) : ticketsOf(elector).at(-1)
  changeTickets(elector, () => {
    const ticket = known ?? newTicket(elector, { status: 2, voteType: 2, joinCode })
    if (!known) tickets.push(ticket)
    if (voted && ticket.status === 2) Object.assign(ticket, { status: 4, joinDate: now() })
    if (voted && useThisVote) useTicket(elector, ticket)
  })
}

/** Normalises a typed code: surrounding blanks and small letters don't matter. */
export const typedCode = (text: unknown) =>
  String(text ?? '')
    .trim()
    .toUpperCase()

/** Returns a join code that no elector of the meeting has. */
export function freeCode(subjectCode: string): string {
  const code = `${'ABCDEFGH'[randomInt(8)]}${randomInt(10000, 100000)}`
  return tickets.some((ticket) => ticket.subjectCode === subjectCode && ticket.joinCode === code) ? freeCode(subjectCode) : code
}
