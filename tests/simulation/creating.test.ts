// @vitest-environment jsdom
import { reactive } from 'vue'
import { vi } from 'vitest'
import { useChange } from '@/mixins/saving/useChange'
import { useLookUp } from '@/mixins/saving/useLookUp'
import { creates } from './creates'
import { simulate } from './histories'
import { colleague, correct, create, list, type Sent, server, type Visit, visits } from './visits'

vi.mock('@/runtime/questions', () => import('./questions'))

/**
 * Cuts each record down to its code: the look-up can still tell records apart by code, but finds
 * no name to compare with the form. The cast hides the missing fields from the type checker.
 */
const codes = async () => (await list()).map(({ code }) => ({ code }) as Visit)

/**
 * `correction` has two uses: its one property is spread into the options of `change`, and its key
 * tells `creates` which rule to check. With `{ replaces: correct }` the `in` test is false, so
 * `latestCounts` becomes undefined.
 */
const page = (correction: { replaces: typeof correct } | { latestCounts: true }, fetchVisits = list) =>
  creates({
    ...server,
    setup() {
      const { change } = useChange()
      const form = reactive({ name: '' })
      const findOutcome = useLookUp<Visit, Sent>(fetchVisits, ({ code }) => code)
      const save = () =>
        change<Sent, unknown, Visit>({ ask: '确定？', send: form, call: create, findOutcome, ...correction, leave: true, done: '提交成功' })
      return { form, save }
    },
    records: visits,
    textOf: ({ name }) => name,
    type: ({ form }, text) => (form.name = text),
    send: ({ save }) => save(),
    latestCounts: 'latestCounts' in correction || undefined,
    // A list without names couldn't tell the colleague's records from the user's.
    colleague: fetchVisits === list ? colleague : undefined,
  })

simulate('a page whose record can be corrected', page({ replaces: correct }))
// `codes` is not `list`, so this play runs without a colleague.
simulate('a page whose corrections no list shows', page({ replaces: correct }, codes))
simulate('a page whose latest record counts', page({ latestCounts: true }))
