/*
 * Simulates editing the summary of an inspection, whose single text is split into parts by
 * `lines`.
 */
import { summaries } from '../../../../backend/records/inspection/summaries'
import SummaryPage from '@/pages/workspace/eval/pat/gatherDetail.vue'
import { edits, lines } from '../../edits'
import { realPage } from '../../realPage'

export default edits({
  ...realPage(SummaryPage, { changes: /gathercontent\/update$/, query: { code: 'XC3001', assignDataCode: 'XF' } }),
  records: summaries,
  code: 'XF',
  parts: lines('gatherContent', 'content'),
  outlives: true,
  // The page saves the whole text, whichever part was changed.
  send: ({ handleSave }) => handleSave(),
})
