/*
 * Simulates editing schedule RC1001 in edit mode, with the title as one part and the description
 * split into further parts by `lines`.
 */
import { schedules } from '../../../../backend/records/teamwork/schedules'
import ScheduleForm from '@/pages/workspace/teamwork/schedule/create.vue'
import { edits, lines, text } from '../../edits'
import { realPage } from '../../realPage'

export default edits({
  ...realPage(ScheduleForm, { changes: /schedule\/modify$/, query: { mode: 'edit', code: 'RC1001' } }),
  records: schedules,
  code: 'RC1001',
  parts: { title: text('title'), ...lines('desc') },
  send: ({ submit }) => submit(),
})
