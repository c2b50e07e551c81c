/*
 * Writes the content of one project node and reads its description back.
 */
import { nodeContents } from '../../../../backend/records/teamwork/nodeContents'
import ContentForm from '@/pages/workspace/teamwork/items/process/detail.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

export default creates({
  ...realPage(ContentForm, { changes: /content\/(create|modify)$/, query: { nodeCode: 'XM2001-1-1' } }),
  records: nodeContents,
  textOf: ({ describe }) => describe,
  type: ({ form }, text) => (form.describe = text),
  // Changes the place and leaves the description alone, so `textOf` still gives the same text for
  // the record.
  shared: (content) => (content.place = '西门'),
  send: ({ handleSave }) => handleSave(),
})
