/*
 * Runs the shared ticket form with the ticket kinds of this folder and checks which code would be
 * sent after the channel has changed.
 */
import { expect, test } from 'vitest'
import { chooseChannel, chooseCodeMode, codeToSend, newTicketForm, typed, waiting } from '@/features/tickets/ticketForm'
import { answerTickets, joinTickets } from './answerTickets'

test.each([answerTickets, joinTickets])('choosing the platform removes a typed code, also for the next channel', (kind) => {
  const form = { ...newTicketForm(kind, waiting), joinCode: 'A1' }
  // Channel 5 drops the typed A1. Neither channel 2 nor the typed mode may bring it back.
  chooseChannel(kind, form, 5)
  chooseChannel(kind, form, 2)
  chooseCodeMode(kind, form, typed)
  expect(codeToSend(form)).toBe('')
})

test('the code of a stored record returns with the next channel', () => {
  const form = newTicketForm(joinTickets, waiting, { voteType: 2, joinCode: 'A1' })
  // A1 comes from the record here, so passing through channel 5 must not lose it.
  for (const channel of [5, 2] as const) chooseChannel(joinTickets, form, channel, true)
  expect(codeToSend(form)).toBe('A1')
})
