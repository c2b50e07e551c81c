/*
 * Simulates deleting a lift from the list page of its parent place.
 */
import { inspectionPlaces } from '../../../../backend/records/inspection/places'
import LiftsPage from '@/pages/workspace/eval/pat/lift/liftListPage.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const record = inspectionPlaces.find(({ kind }) => kind === 'lift')!

export default deletes({
  ...realPage(LiftsPage, { changes: /elevator\/delete$/, query: { pointCode: record.parentCode } }),
  records: inspectionPlaces,
  record,
  // The page is given only the lift's code, while `record` identifies it among the stored places.
  send: ({ remove }) => remove({ code: record.code }),
})
