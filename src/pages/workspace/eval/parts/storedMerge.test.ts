// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import type { EvalResultRecord } from '@/common/api/evalResults'
import { blankEntry } from '@/features/inspection/resultRules'
import { mergeStored, pieceAfter, takeOut, useBrought } from './storedMerge'

it.each([
  ['behind it', '甲乙丙。', [1, 3]],
  ['before it', '又甲乙丙', [2, 4]],
  ['right before it', '甲，乙丙', [2, 4]],
  ['in it', '甲乙、丙', undefined],
  ['instead of all', '丁', undefined],
])('a piece of a text is found again after a word was typed %s', (_where, now, piece) => {
  expect(pieceAfter([1, 3], '甲乙丙', now)).toEqual(piece)
})

it('a piece with line breaks is found again in a field that drops half of each', () => {
  expect(pieceAfter([0, 6], '甲\r\n乙\r\n丙', '甲\n乙\n丙丁')).toEqual([0, 4])
})

const stored = {
  code: 'CY1',
  assignDataCode: 'XF1',
  pointCode: 'LC1',
  content: '旧',
  scoreValue: 8,
  degreeCode: '2',
  degreeCount: 0,
  imageLst: [{ url: 'a' }, { url: 'b' }],
  fileLst: [{ url: 'f', title: '图' }],
  selectedIssueIds: ['1', '2'],
} satisfies EvalResultRecord

it('what a stored result has brought goes again; what was entered, or changed since, stays', () => {
  const own = { ...blankEntry(), content: '新', photos: [{ url: 'b' }], issueIds: ['2'], scoreValue: 5, degreeCode: '1' }
  const entry = { ...own }
  const brought = mergeStored(entry, stored, true)!
  expect(entry).toMatchObject({
    content: '新旧',
    photos: [{ url: 'b' }, { url: 'a' }],
    files: [{ url: 'f' }],
    issueIds: ['2', '1'],
    scoreValue: 8,
    degreeCode: '2',
    degreeCount: '0',
  })
  entry.scoreValue = 9
  takeOut(entry, brought)
  expect(entry).toEqual({ ...own, scoreValue: 9 })
})

it('what joined a text and was shortened there stays so, and a line that was added since comes in', () => {
  const entry = { ...blankEntry(), content: '新旧' }
  const brought = mergeStored(entry, { ...stored, content: '旧\n多余\n同事的' }, false, '旧\n多余')!
  expect(entry.content).toBe('新旧\n同事的')
  takeOut(entry, brought)
  expect(entry.content).toBe('新旧\n同事的')
})

it('a stored result that says and shows nothing brings nothing', () => {
  const entry = blankEntry()
  expect(mergeStored(entry, { ...stored, content: '', imageLst: [] }, false)).toBeUndefined()
  expect(entry).toEqual(blankEntry())
})

/** A form, and the text that is stored at the place where it joins. */
function formAt(content: string) {
  const entry = reactive({ ...blankEntry(), content })
  const { brought, knownText, noteSent, leave } = useBrought(entry)
  return {
    entry,
    join: (text: string) => (brought.value = mergeStored(entry, { ...stored, content: text }, false, knownText('here', text))),
    send: () => noteSent('here', entry.content),
    leave: () => leave('here'),
  }
}

it('of a text that joined at a place only what was taken out there stays out when one returns', () => {
  const { entry, join, leave } = formAt('')
  join('旧\n多余')
  entry.content = '旧'
  leave()
  entry.content = '新'
  join('旧\n多余')
  expect(entry.content.split('\n').sort()).toEqual(['新', '旧'])
})

it('what was sent from a place with the text that had joined there joins again when one returns', () => {
  const { entry, join, send, leave } = formAt('新')
  join('旧')
  send()
  leave()
  expect(entry.content).toBe('新')
  join('新旧')
  expect(entry.content).toBe('新旧')
})
