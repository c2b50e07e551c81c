// @vitest-environment jsdom
import { reactive } from 'vue'
import { test, vi } from 'vitest'
import { requestClient } from '@/common/utils/request'
import { useChange } from '../useChange'
import { useLookUp } from '../useLookUp'
import { type Play, simulate } from './histories'
import { fault } from './line'
import { user } from './questions'
import { correct, createServer, list, type Sent, type Visit } from './visits'

vi.mock('@/runtime/questions', () => import('./questions'))

/** A page that creates one record, and closes. */
function page(replaces?: typeof correct): Play<{ by: number; agreed: number; form: Sent; save: () => Promise<boolean> }> {
  const { visits, colleague } = createServer()
  let opened = 0
  let underWay = 0
  /** Whoever leaves before the answer enters another visit next: two of the same content nobody could tell apart. */
  let names = ['A', 'B']
  return {
    setup() {
      const by = ++opened
      if (underWay) names = names.map((name) => name + by)
      const { change } = useChange()
      const form = reactive({ name: names[0]! })
      const creates = useLookUp<Visit, Sent>(list, ({ code }) => code)
      const call = (sent: Sent) => requestClient.post<Visit>('/create', { ...sent, by })
      const save = () => change<Sent, unknown, Visit>({ ask: '确定？', send: form, call, creates, replaces, leave: true, done: '提交成功' })
      return { by, agreed: user.sentAgain, form, save }
    },
    colleague,
    user: { 'types the other name': ({ form }) => void (form.name = names.find((name) => name !== form.name)!) },
    async tap({ by, agreed, form, save }) {
      const { name } = form
      underWay++
      const isDone = await save()
      underWay--
      if (!isDone) return false
      const made = visits.filter((visit) => visit.by === by).map((visit) => visit.name)
      const isThere = replaces ? made[made.length - 1] === name : made.includes(name)
      if (!isThere) fault(`told as done: ${name}; the server has ${made}`)
      const twice = replaces ? made.length - 1 : made.filter((other, index) => other === made[index - 1]).length
      if (twice > user.sentAgain - agreed) fault(`made twice: ${made}`)
      return true
    },
    end: (_, isDone) => isDone || fault('no tap saves any more'),
  }
}

test('a page whose record can be corrected', () => simulate(() => page(correct), 150))
test('a page that sends a correction as another record', () => simulate(() => page(), 150))
