// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest'
import type { EvalCheckItemNode } from '@/common/api/evalItems'
import { requestClient } from '@/common/utils/request'
import { clearStorage } from '@/runtime'
import {
  findCheckItemSetting,
  getCheckItemSettings,
  initCheckItemSettings,
  mergeCheckItemSettings,
  replaceCheckItemSetting,
} from './checkItemSettings'
import { findEvalTreePath } from './evalTree'
import { evalGovButtonList } from './flowKeys'
import { govVerdicts, loadVerdicts } from './loadVerdicts'
import { getLocalEvalProjectInfo, keepProjectCopy, setLocalEvalProjectInfo } from './projectCopy'

/**
 * The last character of a code is cut off to get the parent: "A1" gets "A", and the top item "A"
 * gets an empty text. An item without `subNodes` counts as a leaf.
 */
const item = (code: string, name: string, subNodes?: EvalCheckItemNode[]): EvalCheckItemNode => ({
  code,
  parentCode: code.slice(0, -1),
  assignDataName: name,
  leaf: !subNodes,
  dataType: 0,
  subNodes,
})
const lifts = item('A', '电梯', [item('A1', '轿厢'), item('A2', '机房')])
const button = (label: string) => ({ value: 1, label, color: '#0b7a4b' })

// Spies on `Storage.prototype` outlast the test that set them. They are removed before the storage
// is cleared, so that a simulated full storage can't reach the next test.
beforeEach(() => {
  vi.restoreAllMocks()
  clearStorage()
})

it('a tree that failed to load leaves the stored tree and the other parts unchanged', () => {
  keepProjectCopy('P1', { checkItem: [lifts], button: [button('合格')] })
  // `undefined` stands for a failed request and is skipped, although its key is present. The empty
  // `floorPoint` counts as loaded and is stored.
  keepProjectCopy('P1', { checkItem: undefined, floorPoint: [] })
  expect(getLocalEvalProjectInfo('P1', 'checkItem')).toHaveLength(1)
  // P2 has no entry, so nothing is written. A stored empty list would come back as `[]`, not as
  // null.
  setLocalEvalProjectInfo('P2', 'button', [])
  expect(getLocalEvalProjectInfo('P2', 'button')).toBeNull()
})

it('the copy is written only if a part is new, and a change by another tab is read', () => {
  keepProjectCopy('P1', { checkItem: [lifts] })
  const setItem = vi.spyOn(Storage.prototype, 'setItem')
  // The spread makes another object with equal contents. Parts are compared by content, so
  // `keepProjectCopy` returns before it writes.
  keepProjectCopy('P1', { checkItem: [{ ...lifts }], issues: undefined })
  expect(setItem).not.toHaveBeenCalled()
  const came = [button('合格')]
  keepProjectCopy('P1', { button: came })
  // The stored part is a copy, so this change in the caller's array leaves it at "合格". The next
  // call therefore finds a difference and writes a second time.
  came[0].label = '通过'
  keepProjectCopy('P1', { button: came })
  expect(setItem).toHaveBeenCalledTimes(2)
  // This write bypasses `keepProjectCopy`, as a write by another tab does. The new text replaces
  // the whole entry, so the button is gone, while the empty tree is read as `[]`.
  localStorage.setItem('corvane:LOCAL_EVAL_PROJECT_INFO', '[{"key":"P1","data":{"checkItem":[]}}]')
  expect([getLocalEvalProjectInfo('P1', 'checkItem'), getLocalEvalProjectInfo('P1', 'button')]).toEqual([[], null])
})

it('a full storage drops the trees of other projects, and keeps settings made by hand', () => {
  keepProjectCopy('P1', { checkItem: [lifts] })
  initCheckItemSettings('P1')
  // Taken before the spy is set, because the mock passes on the writes that fit. Through the
  // prototype it would call itself.
  const setItem = Storage.prototype.setItem
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    // The quote and the colon keep `"checkItemSettings":` from matching. The first write holds
    // P1's tree beside P2 and fails; the second one, without that tree, fits. P1's settings
    // therefore stay, although nobody has changed them.
    if (value.includes('"checkItem":') && value.includes('P2')) throw new Error('full')
    setItem.call(this, key, value)
  })
  keepProjectCopy('P2', { button: [button('合格')] })
  expect(getLocalEvalProjectInfo('P1', 'checkItem')).toBeNull()
  expect(getCheckItemSettings('P1')).toHaveLength(1)
  expect(getLocalEvalProjectInfo('P2', 'button')).toHaveLength(1)
})

it('if the settings of many projects fill the storage, only those made by hand stay, and the others come back with their project', () => {
  for (const project of ['P1', 'P2', 'P3']) {
    keepProjectCopy(project, { checkItem: [lifts] })
    initCheckItemSettings(project)
  }
  const untouched = getCheckItemSettings('P1')
  replaceCheckItemSetting('P2', 'A', { ...findCheckItemSetting('P2', 'A')!, open: true })
  // The setting is still off, but the user has changed its type.
  replaceCheckItemSetting('P3', 'A', { ...findCheckItemSetting('P3', 'A')!, type: 2 })
  const setItem = Storage.prototype.setItem
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    // Each project with settings adds one piece to the split: three of them give 4 pieces, and the
    // write fails. Dropping the trees still leaves 4. Once P1 has lost its unchanged settings, 3
    // pieces remain and the write succeeds.
    if (value.split('checkItemSettings').length > 3) throw new Error('full')
    setItem.call(this, key, value)
  })
  keepProjectCopy('P4', { button: [button('合格')] })
  expect(localStorage.getItem('corvane:LOCAL_EVAL_PROJECT_INFO')).toContain('P4')
  expect(['P1', 'P2', 'P3'].map((project) => getCheckItemSettings(project)?.[0])).toMatchObject([undefined, { open: true }, { type: 2 }])
  vi.restoreAllMocks()
  // P1 lost its tree together with its settings, so the tree has to be stored again before the
  // settings are created.
  keepProjectCopy('P1', { checkItem: [lifts] })
  initCheckItemSettings('P1')
  expect(getCheckItemSettings('P1')).toEqual(untouched)
})

it('settings follow the check items: known items keep theirs, new items are on, removed items go', () => {
  keepProjectCopy('P1', { checkItem: [lifts] })
  initCheckItemSettings('P1')
  expect(findCheckItemSetting('P1', 'A2')).toMatchObject({ open: false, type: 1, level: 3, leaf: true, parentCode: 'A' })
  replaceCheckItemSetting('P1', 'A', { ...findCheckItemSetting('P1', 'A')!, type: 2 })
  // A gets a new name, A1 stays, A2 goes and A3 comes. The merge has to follow this call, since it
  // gets only the project's code and needs the new tree in the copy.
  keepProjectCopy('P1', { checkItem: [item('A', '新名', [item('A1', '轿厢'), item('A3', '井道')])] })
  mergeCheckItemSettings('P1')
  // A keeps its old name and its type 2. A3 begins with `open: true`, unlike the items of a first
  // `initCheckItemSettings`. The lengths of the lists must match too, so a leftover A2 would fail
  // the test.
  expect(getCheckItemSettings('P1')).toMatchObject([
    {
      assignDataName: '电梯',
      open: false,
      type: 2,
      nodeLevel: 1,
      subNodes: [
        { code: 'A1', open: false, nodeLevel: 2 },
        { code: 'A3', open: true, nodeLevel: 2 },
      ],
    },
  ])
})

it('project and items are found by the texts of an address, though the server sends numbers', () => {
  const [project, top] = [71, { ...lifts, code: 5, subNodes: undefined }] as unknown as [string, EvalCheckItemNode]
  keepProjectCopy(project, { checkItem: [top] })
  initCheckItemSettings('71')
  replaceCheckItemSetting('71', '5', { ...findCheckItemSetting('71', '5')!, open: true })
  // Only the comparison treats 5 and "5" as alike; the setting keeps its code as a number.
  expect(findCheckItemSetting('71', '5')).toMatchObject({ code: 5, open: true })
  expect(findEvalTreePath(getLocalEvalProjectInfo('71', 'checkItem'), '5')).toHaveLength(1)
})

it('no project gets the result buttons of another project', async () => {
  const answers: Record<string, () => Promise<unknown>> = {}
  vi.spyOn(requestClient, 'get').mockImplementation(((_path: string, { assignCode }: { assignCode: string }) =>
    answers[assignCode]()) as never)
  vi.spyOn(console, 'warn').mockReturnValue()
  const labels = () => evalGovButtonList.read()?.map(({ label }) => label)
  // A placeholder until the promise below puts its `resolve` here, which happens as soon as that
  // promise is created.
  let answerLate = (_answer: unknown) => {}
  answers.P1 = async () => ({ data: [button('合格')] })
  answers.P2 = () => Promise.reject(new Error('no line'))
  const answer = new Promise((resolve) => (answerLate = resolve))
  answers.P3 = () => answer
  await loadVerdicts('P1', govVerdicts)
  expect(labels()).toEqual(['合格'])
  await loadVerdicts('P2', govVerdicts)
  expect(labels()).toBeUndefined()
  const late = loadVerdicts('P3', govVerdicts)
  // From now on P1's request fails too, so "合格" can only come from what the first load has kept.
  // P3 is still waiting for its answer.
  answers.P1 = answers.P2
  await loadVerdicts('P1', govVerdicts)
  // P3 answers after P1 was opened again. The project opened last counts, not the last answer, so
  // "通过" must not appear.
  answerLate({ data: [button('通过')] })
  await late
  expect(labels()).toEqual(['合格'])
})
