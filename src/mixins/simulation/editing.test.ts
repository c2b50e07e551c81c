// @vitest-environment jsdom
import { test, vi } from 'vitest'
import { requestClient } from '@/common/utils/request'
import { blankEntry, type ResultEntry } from '@/features/inspection/resultRules'
import { useResultForm } from '@/features/inspection/useResultForm'
import { copy } from '../copy'
import { useRecordForm } from '../useRecordForm'
import { type Play, simulate } from './histories'
import { fault, world } from './line'

vi.mock('@/runtime/questions', () => import('./questions'))

type Result = Pick<ResultEntry, 'content' | 'degreeCode' | 'degreeCount' | 'issueIds'>
/** What one person may change without the others: each is judged for itself. */
const parts = {
  content: ({ content }: Result) => content,
  degree: ({ degreeCode, degreeCount }: Result) => `${degreeCount} ${degreeCode}`,
  'issue x': ({ issueIds }: Result) => issueIds.includes('x'),
  'issue y': ({ issueIds }: Result) => issueIds.includes('y'),
}
type Part = keyof typeof parts
const names = Object.keys(parts) as Part[]
const differing = (one: Result, other: Result) => names.filter((name) => parts[name](one) !== parts[name](other))

const toggle = (issue: string) => (result: Result) =>
  void (result.issueIds = result.issueIds.includes(issue)
    ? result.issueIds.filter((other) => other !== issue)
    : [...result.issueIds, issue])
const edits = {
  'rewrites the content': (result: Result) => void (result.content = result.content === 'A' ? 'B' : 'A'),
  'changes the count': (result: Result) => void (result.degreeCount = result.degreeCount === '1' ? '2' : '1'),
  'changes the unit': (result: Result) => void (result.degreeCode = result.degreeCode === 'm' ? 'km' : 'm'),
  'changes issue x': toggle('x'),
  'changes issue y': toggle('y'),
}
const each = <Context>(act: (edit: (result: Result) => void, context: Context) => void) =>
  Object.fromEntries(Object.entries(edits).map(([name, edit]) => [name, (context: Context) => act(edit, context)]))

interface Form {
  form: Result
  save: () => Promise<boolean>
  state?: { readonly value: unknown }
  load?: () => unknown
}
type Use = (call: (sent: Result) => Promise<unknown>, read: () => Promise<Result>, stored: Result) => Form

const recordForm: Use = (call, read) => {
  const { save, ...form } = useRecordForm<Result>({
    blank: () => ({ content: '', degreeCode: '', degreeCount: '', issueIds: [] }),
    load: async () => ({ data: await read() }),
    lists: { issueIds: (id) => id },
    together: [['degreeCode', 'degreeCount']],
  })
  return { ...form, save: () => save({ ask: '确定？', call, done: '保存成功' }) }
}

const resultForm: Use = (call, stored, first) => {
  const { entry, submit } = useResultForm({
    entry: { ...blankEntry(), ...copy(first), handleCode: '1' },
    stored,
    target: () => ({ assignCode: '', assignDataCode: '', pointCode: '' }),
    byButton: false,
    buttons: () => [],
    issues: () => [],
    degrees: [],
    watermark: () => undefined,
    saving: () => ({ ask: '确定？', call: ({ issueLst, ...sent }) => call({ ...sent, issueIds: issueLst } as unknown as Result) }),
  })
  return { form: entry, save: () => submit() }
}

interface Page extends Form {
  /** What he has changed since the last success, with what he first saw there. */
  touched: Map<Part, unknown>
}

/** A stored result on which a colleague works, too, and which he may delete. */
function result(use: Use): Play<Page> {
  const stored: Result = { content: 'A', degreeCount: '1', degreeCode: 'm', issueIds: ['x'] }
  const author = new Map<Part, 'me' | 'colleague'>()
  /** What he has typed there has reached the server: what a colleague makes of it since stands. */
  const arrived = new Set<Part>()
  let isDeleted = false
  /** What the colleague has changed since the app's last look … */
  let unseen: Part[] = []
  /** … and can't be known, since the look right before the save got no answer. */
  let hidden: Part[] = []
  let taps = 0

  world.serve = (path, { body }) => {
    if (isDeleted) return { code: '1001', msg: '记录不存在' }
    if (path === '/save') {
      const { sent, mayChange } = JSON.parse(String(body)) as { sent: Result; mayChange: Part[] }
      for (const name of differing(stored, { ...stored, ...sent })) {
        if (author.get(name) !== 'me' && !mayChange.includes(name)) fault(`nobody here has touched the ${name}, and it was saved`)
        author.set(name, 'me')
      }
      Object.assign(stored, sent)
      names.forEach((name) => arrived.add(name))
    }
    return { code: '0000', data: stored }
  }
  async function read() {
    hidden = unseen
    const { data } = await requestClient.get<Result>('/result')
    if (data) unseen = hidden = []
    return data
  }

  return {
    setup() {
      const touched: Page['touched'] = new Map()
      const call = ({ content, degreeCode, degreeCount, issueIds }: Result) =>
        requestClient.post('/save', {
          sent: { content, degreeCode, degreeCount: String(degreeCount), issueIds },
          mayChange: [...touched.keys(), ...hidden],
        })
      unseen = []
      return { ...use(call, read, stored), touched }
    },
    prepare: ({ state, load }) => typeof state?.value === 'object' && load!(),
    isReady: ({ state }) => !state || state.value === 'ready',
    colleague: {
      ...each((edit) => {
        const before = copy(stored)
        edit(stored)
        for (const name of differing(stored, before)) {
          author.set(name, 'colleague')
          unseen.push(name)
        }
      }),
      'deletes it': () => void (isDeleted = true),
    },
    user: each((edit, { form, touched }) => {
      const before = copy(form)
      edit(form)
      for (const name of differing(form, before)) {
        if (!touched.has(name)) touched.set(name, parts[name](before))
        arrived.delete(name)
      }
    }),
    async tap({ form, touched, save }) {
      const typed = copy(form)
      const tap = ++taps
      hidden = []
      const isDone = await save()
      if (isDone && isDeleted) fault('told as done: there is no such record any more')
      // He has gone on, and sent another one.
      if (tap !== taps) return isDone
      for (const [name, seen] of touched) {
        const [wanted, now, shown] = [typed, stored, form].map((version): unknown => parts[name](version))
        if (author.get(name) === 'colleague' && (wanted === seen || arrived.has(name))) continue
        if (isDone && now !== wanted) fault(`told as done: ${name} ${wanted}; the server has ${now}`)
        if (!isDone && shown !== wanted) fault(`${name} was typed as ${wanted} and shows ${shown} after a failure`)
      }
      if (isDone) touched.clear()
      return isDone
    },
    end({ form }, isDone) {
      if (isDeleted) return
      if (!isDone) fault('no tap saves any more')
      for (const name of differing(stored, form)) fault(`at the end the ${name} differs`)
    },
  }
}

test('useRecordForm', () => simulate(() => result(recordForm), 150))
test('useResultForm', () => simulate(() => result(resultForm), 150))
