/*
 * Makes appointments through the appointment form and recognizes them by their content, the one
 * field that is typed.
 */
import { appointments } from '../../../../backend/records/appointments/appointments'
import AppointmentForm from '@/pages/workspace/visitSchedule/modules/addNewAppoint.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

export default creates({
  ...realPage(AppointmentForm, { changes: /appoint\/user\/add$/ }),
  records: appointments,
  textOf: ({ content }) => content,
  fill({ form, setActivity, setElector }) {
    // The elector's code begins with the code of the activity, `VS1201`, so the two calls have to
    // change together.
    setActivity('VS1201')
    setElector('VS1201-C303100006', '1幢1单元102室')
    form.appointDate = '2027-06-17 10:00:00'
  },
  type: ({ form }, text) => (form.content = text),
  send: ({ save }) => save(),
  eachCounts: true,
})
