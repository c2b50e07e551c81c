import type { Change } from '@/mixins/useChange'

/** What a change needs that records a ticket. */
type Recording<Sent, Ticket> = Pick<Change<Sent, unknown, Ticket>, 'creates' | 'replaces'>

/**
 * For a sheet that opens again and again on its page. Who opens it anew after a lost answer and sends the same ticket means that
 * one; another ticket is a new one then, and no correction.
 */
export function ticketTries<Sent, Ticket>(recording: () => Recording<Sent, Ticket>) {
  let tries: Recording<Sent, Ticket> | undefined
  let ticket: string | undefined
  let wasSent = false

  return {
    /** `code`: of the ticket that goes on. */
    begin(code = ''): void {
      if (ticket !== code) tries = undefined
      tries ??= recording()
      ticket = code
      wasSent = false
    },
    next(): Recording<Sent, Ticket> {
      const isCorrection = wasSent
      wasSent = true
      return { creates: tries?.creates, replaces: isCorrection ? tries?.replaces : undefined }
    },
    end: () => void (tries = undefined),
  }
}
