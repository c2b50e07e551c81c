// @vitest-environment jsdom
import { ref } from 'vue'
import { test, vi } from 'vitest'
import { requestClient } from '@/common/utils/request'
import { decisionOn } from '../decisionOn'
import { useChange } from '../useChange'
import { useRecord } from '../useRecord'
import { type Play, simulate } from './histories'
import { fault, world } from './line'

vi.mock('@/runtime/questions', () => import('./questions'))

type Status = 'waits' | 'approved' | 'rejected'
interface Page {
  status: { value?: Status }
  state: { readonly value: unknown }
  load: () => unknown
  decide: () => Promise<boolean>
}

/** An order on which a colleague may decide as well, and which he may open again. */
function order({ leave }: { leave: boolean }): Play<Page> {
  let status: Status = 'waits'
  /** What the app was told last. */
  let known: Status
  let wish: Status = 'approved'
  let decidedBy = ''
  world.serve = (path, { body }) => {
    if (path === '/decide') {
      const { to, known } = JSON.parse(String(body))
      if (known !== 'waits') fault(`${to} is sent, though the server had told that it is ${known}`)
      if (status === to && decidedBy === 'me') fault(`${to} twice`)
      status = to
      decidedBy = 'me'
    }
    return { code: '0000', data: status }
  }
  const read = async () => (known = (await requestClient.get<Status>('/order')).data)
  const colleague = (to: Status) => () => {
    if (status !== to) decidedBy = 'colleague'
    status = to
  }
  return {
    setup() {
      const status = ref<Status>()
      const { state, load } = useRecord(async () => ({ data: await read() }), { take: (now) => (status.value = now) })
      const { change } = useChange()
      const decision = decisionOn({ seen: () => status.value, now: read, isAsWanted: (now, to: Status) => now === to })
      const call = (to: Status) => requestClient.post('/decide', { to, known })
      const decide = () => change({ ask: '确定？', send: wish, ...decision, call, reload: load, leave, done: '操作成功' })
      return { status, state, load, decide }
    },
    prepare: ({ state, load }) => typeof state.value === 'object' && load(),
    // It offers only what can still be done.
    isReady: ({ state, status: shown }) => state.value === 'ready' && shown.value === 'waits',
    colleague: { approves: colleague('approved'), rejects: colleague('rejected'), 'opens it again': colleague('waits') },
    user: { 'changes his mind': () => void (wish = wish === 'approved' ? 'rejected' : 'approved') },
    async tap({ decide }) {
      const to = wish
      if (!(await decide())) return false
      if (status !== to && decidedBy === 'me') fault(`told as done: ${to}; it is ${status}`)
      return true
    },
    end: (_, isDone) => isDone !== false || status !== 'waits' || fault('nothing can be decided any more'),
  }
}

test('a page that stays', () => simulate(() => order({ leave: false }), 150))
test('a page that leaves', () => simulate(() => order({ leave: true }), 150))
