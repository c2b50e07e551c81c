/*
 * Handles one appointment of status 1 by moving it to status 3 or 4. Both decisions go through
 * `handle`, which opens the remark dialog and submits it from the page's popups.
 */
import { appointments } from '../../../../../backend/records/appointments/appointments'
import '@/features/appointments/handle-appointment.vue'
import { useAppointmentHandling } from '@/features/appointments/useAppointmentHandling'
import { topPage } from '@/runtime/stack'
import { decides } from '../../decides'
import { type Parts, realPage } from '../../realPage'

const record = appointments.find(({ status }) => status === 1)!
const page = { setup: () => ({ handle: useAppointmentHandling(async () => true) }) }

/** In the dialog that asks for a remark. */
async function handle({ handle: open }: Parts, status: number) {
  // Not awaited, as the dialog still has to be submitted below.
  void open(record, status)
  await new Promise((resolve) => setTimeout(resolve, 10))
  // The last popup is the newest, here the dialog just opened.
  const [dialog] = topPage()!.popups.slice(-1)
  await (dialog!.props as Parts).submit('已上门')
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
