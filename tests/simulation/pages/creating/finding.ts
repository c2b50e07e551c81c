/*
 * Enters findings of an inspection, with the typed text as content. The page gets its project and
 * its top item from kept copies instead of a request made here.
 */
import { findings } from '../../../../backend/records/inspection/findings'
import { hasLocalStore } from '@/features/inspection/localStore'
import { keepProjectCopy } from '@/features/inspection/projectCopy'
import { keepTopItem } from '@/features/inspection/topItems'
import FindingPage from '@/pages/workspace/eval/pat/patAdd.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const page = realPage(FindingPage, { changes: /waithandle\/(enter|delete)$/, query: { code: 'XC3001', id: '3001' } })
// The simulation has no local store: all findings are sent to the server.
await hasLocalStore()

const item = { code: 'XF', assignDataName: '消防' } as never

export default creates({
  ...page,
  setup() {
    // The copy and the top item are kept under `XC3001`, the code in the page's query, and hold
    // the same item. Change the three together.
    keepProjectCopy('XC3001', { checkItem: [item] })
    keepTopItem('XC3001', item)
    return page.setup()
  },
  records: findings,
  textOf: ({ content }) => content,
  type: ({ entry }, text) => (entry.content = text),
  send: ({ save }) => save(false),
})
