/*
 * Simulates deleting an inspection result from the results page, which is fed by props.
 */
import { inspectionResults } from '../../../../backend/records/inspection/results'
import ResultsPage from '@/features/inspection/results-page.vue'
import { storedResults } from '@/features/inspection/storedResults'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const record = inspectionResults.find(({ assignCode }) => assignCode === 'XC3001')!
const { assignCode, assignDataCode } = record
/**
 * `storedResults` supplies the page's props for the assignment and item of the chosen record, so
 * the record is among those the page deals with.
 */
const results = storedResults({ assignCode, assignDataCode, communityId: '3001' })

export default deletes({
  ...realPage(ResultsPage, { changes: /result\/delete$/, props: { title: '', ...results } }),
  records: inspectionResults,
  record,
  send: ({ confirmRemoval }) => confirmRemoval(record),
})
