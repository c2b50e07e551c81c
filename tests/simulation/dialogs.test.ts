// @vitest-environment jsdom
import { vi } from 'vitest'
import { copy } from '@/common/utils/copy'
import { createReopenedForm } from '@/mixins/saving/createReopenedForm'
import { useChange } from '@/mixins/saving/useChange'
import { useLookUp } from '@/mixins/saving/useLookUp'
import { type Play, simulate } from './histories'
import { fault, world } from './line'
import { user } from './questions'
import { colleague, correct, create, list, type Sent, server, type Visit, visits } from './visits'

vi.mock('@/runtime/questions', () => import('./questions'))

/** A dialog that opens again and again above the list of the records that it creates. */
const dialog = (replaces?: typeof correct) => (): Play<ReturnType<typeof createReopenedForm<Sent, Visit>>> => {
  world.server = server
  visits.length = 0
  const countOf = (name: string, among = visits) => among.filter((visit) => visit.name === name).length
  let names = ['A', 'B']
  let name = 'A'
  let underWay = 0
  let opened = 0
  let isOpen = false
  /** Records on the list below the dialog. The list loads when the dialog closes, so records that arrive later are missing. */
  let listed: Visit[] = []
  let agreed = 0
  function close() {
    isOpen = false
    listed = copy(visits)
  }
  return {
    setup() {
      close()
      // A user who leaves before the response enters other content next: two records with the same content couldn't be told apart.
      if (underWay) [name] = names = names.map((other) => `${other}'`) as [string, string]
      return createReopenedForm<Sent, Visit>(useChange().change)
    },
    prepare(reopenedForm) {
      if (isOpen) return
      isOpen = true
      opened++
      agreed = user.sentAgain
      reopenedForm.begin({ findOutcome: useLookUp<Visit, Sent>(list, ({ code }) => code), replaces }, listed)
    },
    colleague,
    user: { 'types the other name': () => void (name = names.find((other) => other !== name)!), 'closes the dialog': close },
    async tap({ send }) {
      const [form, typed, before, seen, agreedBefore] = [opened, name, countOf(name), countOf(name, listed), agreed]
      underWay++
      const isDone = await send({ ask: '确定？', send: { name }, call: create, done: '创建成功' })
      underWay--
      if (!isDone) return false
      const now = countOf(typed)
      if (now <= seen) fault(`told as done: ${typed}; the server has none but what the list showed before`)
      if (now > before && before > seen && user.sentAgain === agreedBefore) fault(`made twice: ${typed}`)
      if (form === opened) close()
      return true
    },
    end: (_, isDone) => isDone || fault('no tap saves any more'),
  }
}

simulate('a dialog whose record can be corrected', dialog(correct))
simulate('a dialog that sends a correction as another record', dialog())
