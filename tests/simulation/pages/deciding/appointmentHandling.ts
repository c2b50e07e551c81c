/*
 * Simulates handling an open appointment, which has no page of its own here: a small setup exposes
 * the handling function, and the remark dialog is answered by the simulation.
 */
import { appointments } from '../../../../backend/records/appointments/appointments'
import { useAppointmentHandling } from '@/features/appointments/useAppointmentHandling'
import { decides } from '../../decides'
import { popup } from '../../popups'
import { type Parts, realPage } from '../../realPage'

const record = appointments.find(({ status }) => status === 1)!
const page = { setup: () => ({ handle: useAppointmentHandling(async () => true) }) }

/** Sends the decision in the dialog that asks for a remark. */
function handle({ handle: open }: Parts, status: number) {
  // The answer must be in place before `open` runs, because the dialog appears during that call.
  popup.answer = ({ submit }) => submit('已上门')
  return open(record, status)
}

export default decides({
  ...realPage(page, { changes: /deal\/result$/ }),
  record,
  field: 'status',
  open: 1,
  decisions: [
    { to: 3, send: (parts) => handle(parts, 3) },
    { to: 4, send: (parts) => handle(parts, 4) },
  ],
})
