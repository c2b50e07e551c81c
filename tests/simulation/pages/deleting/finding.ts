/*
 * Simulates deleting a draft finding from the list that `useDraftList` keeps, without a page
 * around it.
 */
import { findings } from '../../../../backend/records/inspection/findings'
import { useDraftList } from '@/pages/workspace/eval/pat/parts/useDraftList'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const [record] = findings
const { assignCode, communityId } = record!

export default deletes({
  ...realPage({ setup: () => useDraftList({ assignCode, communityId }) }, { changes: /waithandle\/delete$/ }),
  records: findings,
  record: record!,
  send({ ticks, remove }) {
    // `remove` takes no argument and works on the ticked rows, so the finding is ticked first.
    ticks.ticked = { value: [{ finding: record }] }
    return remove()
  },
})
