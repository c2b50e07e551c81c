/*
 * Simulates deleting an inspection result from the list of items of an assignment.
 */
import { inspectionResults } from '../../../../backend/records/inspection/results'
import ItemsPage from '@/pages/workspace/eval/subjectList.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const record = inspectionResults.find(({ code }) => code.startsWith('CY01'))!

/**
 * The pattern allows a prefix before "delete", so both `result/delete` and `result/batchdelete`
 * would match.
 */
export default deletes({
  ...realPage(ItemsPage, { changes: /result\/\w*delete/, query: { code: record.assignCode } }),
  records: inspectionResults,
  record,
  send: ({ remove }) => remove({ name: '', code: record.assignDataCode, pointCode: record.pointCode }),
})
