import { listElectorTickets } from '@/common/api/pollTickets'
import { codeToSend, isSameCode, type TicketForm } from '@/features/tickets/ticketForm'

/** For a ticket whose answer got lost: tells whether it was recorded. `true`: nobody can tell, as the server was to give its code. */
export function wasRecorded(form: TicketForm, electorCode: string): true | (() => Promise<boolean>) {
  const sentCode = codeToSend(form)
  if (!sentCode) return true
  return async () => {
    const { data: tickets } = await listElectorTickets(electorCode)
    return (tickets ?? []).some(({ joinCode, status }) => isSameCode(joinCode, sentCode) && status === form.joinType)
  }
}
