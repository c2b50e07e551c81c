// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import type { EvalResultRecord } from '@/common/api/evalResults'
import { blankEntry } from '@/features/inspection/resultRules'
import { joinedEntry, mergeStored, pieceAfter, takeOut, useBrought } from './storedMerge'

// The piece is 乙丙 at [1, 3]. In 甲，乙丙 one character matches at the start and two at the end, so the
// piece moves by one to [2, 4]. In 甲乙、丙 only one matches at the end, so the edit lies inside the
// piece.
it.each([
  ['behind it', '甲乙丙。', [1, 3]],
  ['before it', '又甲乙丙', [2, 4]],
  ['right before it', '甲，乙丙', [2, 4]],
  ['in it', '甲乙、丙', undefined],
  ['instead of all', '丁', undefined],
])('the position of a piece of text after the user has typed %s', (_where, now, piece) => {
  expect(pieceAfter([1, 3], '甲乙丙', now)).toEqual(piece)
})

it('a piece with line breaks is found again in a field that drops carriage returns', () => {
  // Two "\r" stand before the end of the piece, so 6 becomes 4 without them.
  expect(pieceAfter([0, 6], '甲\r\n乙\r\n丙', '甲\n乙\n丙丁')).toEqual([0, 4])
})

it('the texts of several findings stand on lines of their own', () => {
  expect(joinedEntry(['渗水', '', '门锁坏'].map((content) => ({ content }))).content).toBe('渗水\n门锁坏')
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

it('the parts of a merged result are removed again; own entries and later changes stay', () => {
  const own = { ...blankEntry(), content: '新', photos: [{ url: 'b' }], issueIds: ['2'], scoreValue: 5, degreeCode: '1' }
  const entry = { ...own }
  // Photo b and issue 2 are in the form already, so `brought` lists only photo a and issue 1, and
  // `takeOut` leaves the form's own.
  const brought = mergeStored(entry, stored, true)!
  expect(entry).toMatchObject({
    content: '新\n旧',
    photos: [{ url: 'b' }, { url: 'a' }],
    files: [{ url: 'f' }],
    issueIds: ['2', '1'],
    scoreValue: 8,
    degreeCode: '2',
    degreeCount: '0',
  })
  // 9 no longer equals the merged 8, so it stays, while the untouched degree goes back from 2 to
  // 1.
  entry.scoreValue = 9
  takeOut(entry, brought)
  expect(entry).toEqual({ ...own, scoreValue: 9 })
})

it('lines that the user has deleted from a merged text stay deleted, and new lines of a colleague are added', () => {
  const entry = { ...blankEntry(), content: '新旧' }
  const brought = mergeStored(entry, { ...stored, content: '旧\n多余\n同事的' }, false, '旧\n多余')!
  expect(entry.content).toBe('新旧\n同事的')
  // A merge with known text records no text piece, so no text is cut out here.
  takeOut(entry, brought)
  expect(entry.content).toBe('新旧\n同事的')
})

it('a stored result without text and photos changes nothing', () => {
  const entry = blankEntry()
  // Without `withFiles` the stored document doesn't count, so the merge ends before it takes over
  // score and degree.
  expect(mergeStored(entry, { ...stored, content: '', imageLst: [] }, false)).toBeUndefined()
  expect(entry).toEqual(blankEntry())
})

/** Returns a form, with functions that merge a stored text, send the form, and leave the place. */
function formAt(content: string) {
  // Must be reactive, because the watcher in `useBrought` moves the piece with each edit of
  // `content`.
  const entry = reactive({ ...blankEntry(), content })
  const { brought, knownText, noteSent, leave } = useBrought(entry)
  return {
    entry,
    join: (text: string) => (brought.value = mergeStored(entry, { ...stored, content: text }, false, knownText('here', text))),
    send: () => noteSent('here', entry.content),
    leave: () => leave('here'),
  }
}

it.each([
  ['a new line above', '新\n\n旧', '新\n'],
  ['a line above', '新\n又\n旧', '新\n又'],
  ['a line below', '新\n旧\n又', '新\n又'],
])('a merged text leaves without a trace after the user has typed %s', (_where, now, left) => {
  const { entry, join, leave } = formAt('新')
  // Puts 旧 at [2, 3]. An empty line above moves it to [3, 4], and `leave` removes it with one line
  // break, so the other break stays.
  join('旧')
  entry.content = now
  leave()
  expect(entry.content).toBe(left)
})

it('after a return to a place its text is merged again, without the lines that the user had deleted there', () => {
  const { entry, join, leave } = formAt('')
  join('旧\n多余')
  // Cuts into the merged piece, so its position is lost and `leave` keeps 旧 in the form.
  entry.content = '旧'
  leave()
  entry.content = '新'
  join('旧\n多余')
  expect(entry.content.split('\n').sort()).toEqual(['新', '旧'])
})

it('after a return to a place the text that was sent from there is merged again', () => {
  const { entry, join, send, leave } = formAt('新')
  join('旧')
  send()
  // Removes 旧 and also reduces the remembered sent text to 新, which is what the form still shows.
  leave()
  expect(entry.content).toBe('新')
  join('新旧')
  expect(entry.content).toBe('新旧')
})
