// @vitest-environment jsdom
import { vi } from 'vitest'
import { copy } from '@/common/utils/copy'
import { requestClient } from '@/common/utils/request'
import { blankEntry, type ResultEntry } from '@/features/inspection/resultRules'
import { useResultForm } from '@/features/inspection/useResultForm'
import { useRecordForm } from '@/mixins/saving/useRecordForm'
import { edits, lines } from './edits'
import { simulate } from './histories'

vi.mock('@/runtime/questions', () => import('./questions'))

type Result = Pick<ResultEntry, 'content' | 'degreeCode' | 'degreeCount' | 'issueIds'> & { code?: string }

/**
 * The content 'A' is already the user's line in `lines`: the user's first edit turns it into 'B',
 * while the colleague's first edit appends a line, giving 'A\nX'.
 */
const results: Result[] = [{ code: 'R1', content: 'A', degreeCount: '1', degreeCode: 'm', issueIds: ['x'] }]
const read = async () => (await requestClient.get<Result>('/result')).data
/**
 * The code is not sent, so the server's `Object.assign` keeps 'R1', by which `edits` finds the
 * record.
 */
const save = ({ content, degreeCode, degreeCount, issueIds }: Result) =>
  requestClient.post('/save', { content, degreeCode, degreeCount: String(degreeCount), issueIds })

/**
 * The steps change the count alone, then the unit alone, then both. A save that mixes the count of
 * one person with the unit of the other therefore shows up as a wrong degree.
 */
const degrees = ['1 m', '2 m', '2 km']
const degreeOf = ({ degreeCount, degreeCode }: Result) => `${degreeCount} ${degreeCode}`
/**
 * Toggles one id and leaves the others: adding y to ['x'] gives ['x', 'y']. `read` needs the `?.`
 * because `edits` passes an empty object once the record is deleted.
 */
const issue = (id: string) => ({
  read: ({ issueIds }: Result) => issueIds?.includes(id),
  change: (result: Result) =>
    void (result.issueIds = result.issueIds.includes(id) ? result.issueIds.filter((other) => other !== id) : [...result.issueIds, id]),
})

const page = (setup: () => { form: Result; submit: () => Promise<boolean> }) =>
  edits({
    changes: /save/,
    serve(path, { body }) {
      const [result] = results
      if (!result) return { code: '1001', msg: '记录不存在' }
      // Each save writes all four fields, so an outdated value in the form would undo a
      // colleague's edit.
      if (path === '/save') Object.assign(result, JSON.parse(String(body)))
      return { code: '0000', data: result }
    },
    setup,
    records: results,
    code: 'R1',
    parts: {
      ...lines('content'),
      'the degree': {
        read: degreeOf,
        change(result) {
          const [count, unit] = degrees[(degrees.indexOf(degreeOf(result)) + 1) % degrees.length].split(' ')
          Object.assign(result, { degreeCount: count, degreeCode: unit })
        },
      },
      'issue x': issue('x'),
      'issue y': issue('y'),
    },
    send: ({ submit }) => submit(),
  })

function recordForm() {
  const { save: send, ...form } = useRecordForm<Result>({
    blank: () => ({ content: '', degreeCode: '', degreeCount: '', issueIds: [] }),
    load: async () => ({ data: await read() }),
    mergeRules: { content: 'lines', issueIds: (id) => id },
    together: [['degreeCode', 'degreeCount']],
  })
  return { ...form, submit: () => send({ ask: '确定？', call: save, done: '保存成功' }) }
}

function resultForm() {
  // Setup runs at each opening, so the entry starts from what the server holds at that moment,
  // without a request.
  const { entry, submit } = useResultForm({
    entry: { ...blankEntry(), ...copy(results[0]), handleCode: '1' },
    stored: read,
    target: () => ({ assignCode: '', assignDataCode: '', pointCode: '' }),
    byButton: false,
    buttons: () => [],
    degrees: [],
    watermark: () => undefined,
    // Gives the issue list the name that the server stores. `save` then picks its four fields and
    // drops the rest of the entry.
    saving: () => ({ ask: '确定？', call: ({ issueLst, ...sent }) => save({ ...sent, issueIds: issueLst } as unknown as Result) }),
  })
  return { form: entry, submit: () => submit() }
}

simulate('useRecordForm', page(recordForm))
simulate('useResultForm', page(resultForm))
