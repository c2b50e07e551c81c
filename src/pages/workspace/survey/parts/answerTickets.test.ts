import { expect, test } from 'vitest'
import { chooseChannel, chooseCodeMode, codeToSend, newTicketForm, typed, waiting } from '@/features/tickets/ticketForm'
import { answerTickets, joinTickets } from './answerTickets'

test.each([answerTickets, joinTickets])('a typed code is gone once the platform was chosen, also for the next channel', (kind) => {
  const form = { ...newTicketForm(kind, waiting), joinCode: 'A1' }
  chooseChannel(kind, form, 5)
  chooseChannel(kind, form, 2)
  chooseCodeMode(kind, form, typed)
  expect(codeToSend(form)).toBe('')
})
