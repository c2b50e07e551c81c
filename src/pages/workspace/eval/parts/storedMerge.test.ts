// @vitest-environment jsdom
import { expect, it } from 'vitest'
import type { EvalResultRecord } from '@/common/api/evalResults'
import { blankEntry } from '@/features/inspection/resultRules'
import { mergeStored, pieceAfter, takeOut } from './storedMerge'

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
