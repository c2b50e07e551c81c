// @vitest-environment jsdom
import { ref } from 'vue'
import { vi } from 'vitest'
import { requestClient } from '@/common/utils/request'
import { decisionOn } from '@/mixins/saving/decisionOn'
import { useChange } from '@/mixins/saving/useChange'
import { useRecord } from '@/mixins/loading/useRecord'
import { decides } from './decides'
import { simulate } from './histories'

vi.mock('@/runtime/questions', () => import('./questions'))

type Status = 'waits' | 'approved' | 'rejected'
/**
 * One object for both simulations. `serve` and the colleague's steps write to it, and `decides`
 * sets it back to 'waits' before each history.
 */
const stored: { status: Status } = { status: 'waits' }
const read = async () => (await requestClient.get<Status>('/order')).data

const order = (leave: boolean) =>
  decides({
    changes: /decide/,
    serve(path, { body }) {
      // Overwrites whatever decision is there, without refusing a second one. So the page has to
      // look before it sends: `decides` reports a fault if a decision goes out while the status is
      // no longer 'waits', unless `world.isSilent` is set.
      if (path === '/decide') stored.status = JSON.parse(String(body)).to
      return { code: '0000', data: stored.status }
    },
    setup() {
      const status = ref<Status>()
      const { state, load } = useRecord(async () => ({ data: await read() }), { take: (now) => (status.value = now) })
      const { change } = useChange()
      // `now` reads through the same request as the page's load. A stored 'approved' matches a
      // wish for 'approved', but not one for 'rejected'.
      const decision = decisionOn({ seen: () => status.value, now: read, isAsWanted: (now, to: Status) => now === to })
      const call = (to: Status) => requestClient.post('/decide', { to })
      const decide = (to: Status) => change({ ask: '确定？', send: to, ...decision, call, reload: load, leave, done: '操作成功' })
      return { status, state, load, decide }
    },
    record: stored,
    field: 'status',
    open: 'waits',
    // Undefined until the first load, which differs from 'waits', so nothing is offered to tap
    // before then.
    shown: ({ status }) => status.value,
    decisions: [
      { to: 'approved', send: ({ decide }) => decide('approved') },
      { to: 'rejected', send: ({ decide }) => decide('rejected') },
    ],
  })

simulate('a decision on a page that stays', order(false))
simulate('a decision on a page that leaves', order(true))
