/*
 * Simulates editing a process content, with its place and its description as separate parts;
 * `lines` returns an object of parts, hence the spread.
 */
import { nodeContents } from '../../../../backend/records/teamwork/nodeContents'
import ContentForm from '@/pages/workspace/teamwork/items/process/detail.vue'
import { edits, lines, text } from '../../edits'
import { realPage } from '../../realPage'

export default edits({
  ...realPage(ContentForm, { changes: /content\/modify$/, query: { contentCode: 'NR3001' } }),
  records: nodeContents,
  code: 'NR3001',
  parts: { ...lines('describe'), place: text('place') },
  send: ({ handleSave }) => handleSave(),
})
