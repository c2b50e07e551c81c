import { listElectorTickets } from '@/common/api/pollTickets'
import { codeToSend, type TicketForm } from '@/features/tickets/ticketForm'

/** Blanks and small letters of a typed code don't matter to the server. */
const readCode = (code: string) => code.trim().toUpperCase()

/** For a ticket whose answer got lost: tells whether it was recorded. `true`: nobody can tell, as the server was to give its code. */
export function wasRecorded(form: TicketForm, electorCode: string): true | (() => Promise<boolean>) {
  const sentCode = readCode(codeToSend(form))
  if (!sentCode) return true
  return async () => {
    const { data: tickets } = await listElectorTickets(electorCode)
    return (tickets ?? []).some(({ joinCode, status }) => readCode(joinCode) === sentCode && status === form.joinType)
  }
}
