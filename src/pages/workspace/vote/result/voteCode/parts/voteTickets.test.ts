/*
 * Checks the general ticket form together with the rules in `voteTickets`. What counts is the code
 * that would be sent: the typed one, or an empty text if the server is to give it.
 */
import { expect, test } from 'vitest'
import type { VoteChannel } from '@/common/api/pollBallot'
import {
  chooseChannel,
  chooseCodeMode,
  codeToSend,
  joined,
  newTicketForm,
  type TicketStatus,
  voted,
  waiting,
} from '@/features/tickets/ticketForm'
import { voteTickets } from './voteTickets'

const [atTheDoor, byPhone, fromPlatform]: VoteChannel[] = [2, 3, 5]

// The last column has one entry more than the channels, because the first is for the new form
// before a channel is chosen. A ticket with status 3 starts without typing, and going back to
// channel 5 turns typing off again.
test.each<[TicketStatus, VoteChannel[], boolean[]]>([
  [joined, [byPhone, atTheDoor], [false, true, true]],
  [voted, [fromPlatform, byPhone, fromPlatform, atTheDoor], [false, false, true, false, true]],
  [waiting, [fromPlatform, atTheDoor], [true, false, true]],
])('a new ticket of status %i: the channel decides whether the user types the code', (status, channels, isTyped) => {
  const form = { ...newTicketForm(voteTickets, status), joinCode: 'A1' }
  const sent = [
    codeToSend(form),
    ...channels.map((channel) => {
      chooseChannel(voteTickets, form, channel)
      return codeToSend(form)
    }),
  ]
  expect(sent).toEqual(isTyped.map((typed) => (typed ? 'A1' : '')))
})

test('codes of the platform are never typed, and codes of stored tickets are never replaced', () => {
  const form = { ...newTicketForm(voteTickets, voted), voteType: fromPlatform, joinCode: 'A1' }
  // The refusal returns a text for the user and leaves the form on generated codes.
  expect(chooseCodeMode(voteTickets, form, 1)).toContain('仅支持自动生成')
  expect(codeToSend(form)).toBe('')
  // A stored ticket sends its code even on channel 5, where a new ticket couldn't have a typed
  // one.
  expect(codeToSend(newTicketForm(voteTickets, waiting, { voteType: fromPlatform, useThisVote: true, joinCode: 'B2' }))).toBe('B2')
  expect(codeToSend(newTicketForm(voteTickets, waiting, { voteType: atTheDoor }))).toBe('')
})
