/*
 * Simulates editing a published work log, which is a record in the same collection as the process
 * contents.
 */
import { nodeContents } from '../../../../backend/records/teamwork/nodeContents'
import LogForm from '@/pages/workspace/teamwork/worklog/modules/LogEdit.vue'
import { edits, text } from '../../edits'
import { realPage } from '../../realPage'

export default edits({
  ...realPage(LogForm, { changes: /content\/modify$/, query: { type: 'publish', code: 'NR3022' } }),
  records: nodeContents,
  code: 'NR3022',
  parts: { progress: text('describe'), place: text('place') },
  // Progress is stored in `describe` and treated here as one text, not split into lines.
  send: ({ publish }) => publish(),
})
