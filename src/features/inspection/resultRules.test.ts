// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { EvalIssueGroup } from '@/common/api/evalProjects'
import {
  aboveTyped,
  addStored,
  bodyOf,
  blankEntry,
  entryOf,
  issuesOfItem,
  knownIssues,
  namedIssues,
  recordedIssues,
  storedEntry,
} from './resultRules'

const target = { assignCode: 'XC1', assignDataCode: 'DT1', pointCode: null }
const library = [
  {
    issueId: '1',
    name: '外观',
    subNodes: [
      { issueId: '11', name: '破损' },
      { issueId: '12', name: '标识', subNodes: [{ issueId: '121', name: '脱落' }] },
    ],
  },
]

// The zeros in `scoreValue` and `degreeCount` are real values, so a check for truthiness on the
// way would lose them. Photos and issues change their field names between the stored result and
// the body.
test('a stored result that is saved unchanged stays the same', () => {
  const stored = {
    handleCode: 'CY1',
    buttonValue: 2,
    scoreValue: 0,
    content: '松动',
    suffix: '东边',
    imageLst: [{ url: 'https://files/1.jpg' }],
    selectedIssueIds: ['11', '121'],
    degreeCode: '3',
    degreeCount: 0,
  }
  const body = bodyOf(entryOf(stored), target, true)
  expect(body).toMatchObject({
    handleCode: 'CY1',
    buttonValue: 2,
    scoreValue: 0,
    content: '松动',
    suffix: '东边',
    images: [{ url: 'https://files/1.jpg' }],
    issueLst: ['11', '121'],
    degreeCode: '3',
    degreeCount: 0,
    pointCode: null,
  })
  // The value of `button` wins over `buttonValue`: 1 is sent, not 2.
  expect(bodyOf(entryOf({ ...stored, button: { value: 1, label: '合格', color: '' } }), target).buttonValue).toBe(1)
})

test("a stored photo without an address isn't counted as a photo of the form", () => {
  const stored = { imageLst: [{ url: undefined! }, { url: 'https://files/1.jpg' }] }
  const joined = blankEntry()
  // `addStored` changes `joined` in place. It is the third way from a stored result to an entry,
  // and all three must leave out the photo without an address.
  addStored(joined, stored, aboveTyped)
  expect([entryOf(stored), storedEntry(stored), joined].map(({ photos }) => photos.map(({ url }) => url))).toEqual(
    Array(3).fill(['https://files/1.jpg']),
  )
})

// "0" is a count and is sent, while a blank stays undefined, although `Number(' ')` would give 0.
test.each([
  ['', undefined],
  [' ', undefined],
  ['0', 0],
  ['1.5', 1.5],
  ['-', undefined],
])('a count typed as "%s" is sent as %s', (degreeCount, sent) => {
  expect(bodyOf({ ...blankEntry(), degreeCode: '3', degreeCount }, target, true).degreeCount).toBe(sent)
})

test('chosen issues stay, with the names of the stored result, until the library is loaded', () => {
  const stored = [
    { issueId: '121', issueFullTitle: '外观/标识/脱落', issueTitle: '脱落（旧）' },
    { issueId: '9', issueFullTitle: '已停用' },
  ]
  const names = (known?: typeof library) => namedIssues(knownIssues(['121', '9', '11'], known), known, stored).map(({ name }) => name)
  // Without the library, names come from the stored result: 121 by its title, 9 by its full title.
  // 11 has no name in either place and is left out.
  expect(names()).toEqual(['脱落（旧）', '已停用'])
  // With the library, 121 gets its current name, 11 is found, and 9 goes because the library lacks
  // it.
  expect(names(library)).toEqual(['脱落', '破损'])
})

test('a record on this phone names its issues, also if their ids are numbers', () => {
  const ids = [121] as unknown as string[]
  expect(recordedIssues(ids, library)).toEqual([{ issueFullTitle: '脱落', issueId: '121', issueTitle: '脱落' }])
})

test.each([
  ['texts', 'DT1', 'DT2'],
  ['numbers', 11, 12],
])('the last of several groups for one item counts, also if codes are %s', (_how, code, other) => {
  // The group of another item stands at the end, so taking the last group of the whole list would
  // return its empty issues.
  const groups = [
    { assignDataCode: code, issues: [] },
    { assignDataCode: code, issues: library },
    { assignDataCode: other, issues: [] },
  ]
  expect(issuesOfItem(groups as EvalIssueGroup[], String(code))).toBe(library)
})
