/*
 * Simulates deleting a supervised item from the list of its parent, DT.
 */
import { supervisedItems } from '../../../../backend/records/supervision/items'
import { workspaceSupervisionProjectInfo } from '@/features/inspection/flowKeys'
import AssetsPage from '@/pages/workspace/monitor/supervision/point-list/index.vue'
import { deletes } from '../../deletes'
import { realPage } from '../../realPage'

const record = supervisedItems.find(({ parentCode }) => parentCode === 'DT')!
const page = realPage(AssetsPage, { changes: /item\/del$/, query: { parentCode: 'DT', categoryCode: 'SB' } })

export default deletes({
  ...page,
  setup() {
    // The project is handed over before the page's setup, since the query names only parent and
    // category. `as never` lets a partial project pass the type check.
    workspaceSupervisionProjectInfo.put({ assignCode: 'JL3001' } as never)
    return page.setup()
  },
  records: supervisedItems,
  record,
  send: ({ remove }) => remove({ code: record.code }),
})
