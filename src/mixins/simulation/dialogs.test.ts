// @vitest-environment jsdom
import { test, vi } from 'vitest'
import { requestClient } from '@/common/utils/request'
import { copy } from '../copy'
import { createTries } from '../createTries'
import { useChange } from '../useChange'
import { useLookUp } from '../useLookUp'
import { type Play, simulate } from './histories'
import { fault } from './line'
import { user } from './questions'
import { correct, createServer, list, type Sent, type Visit } from './visits'

vi.mock('@/runtime/questions', () => import('./questions'))

/** A dialog that opens again and again above the list of what it creates. */
function dialog(replaces?: typeof correct): Play<ReturnType<typeof createTries<Sent, Visit>>> {
  const { visits, colleague } = createServer()
  const countOf = (name: string, among = visits) => among.filter((visit) => visit.by && visit.name === name).length
  let name = 'A'
  let opened = 0
  let isOpen = false
  /** What the list shows below the dialog: it loads as that closes. What arrives later isn't on it. */
  let listed: Visit[] = []
  let agreed = 0
  function close() {
    isOpen = false
    listed = copy(visits)
  }
  return {
    setup() {
      close()
      return createTries<Sent, Visit>(useChange().change)
    },
    prepare(tries) {
      if (isOpen) return
      isOpen = true
      opened++
      agreed = user.sentAgain
      tries.begin({ creates: useLookUp<Visit, Sent>(list, ({ code }) => code), replaces }, listed)
    },
    colleague,
    user: { 'types the other name': () => void (name = name === 'A' ? 'B' : 'A'), 'closes the dialog': close },
    async tap({ send }) {
      const [by, typed, before, seen] = [opened, name, countOf(name), countOf(name, listed)]
      const call = (sent: Sent) => requestClient.post<Visit>('/create', { ...sent, by })
      if (!(await send({ ask: '确定？', send: { name }, call, done: '创建成功' }))) return false
      const now = countOf(typed)
      if (now <= seen) fault(`told as done: ${typed}; the server has none but what the list showed before`)
      if (now > before && before > seen && user.sentAgain === agreed) fault(`made twice: ${typed}`)
      if (by === opened) close()
      return true
    },
    end: (_, isDone) => isDone || fault('no tap saves any more'),
  }
}

test('a dialog whose record can be corrected', () => simulate(() => dialog(correct), 150))
test('a dialog that sends a correction as another record', () => simulate(() => dialog(), 150))
