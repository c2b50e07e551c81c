// @vitest-environment jsdom
import { expect, it } from 'vitest'
import {
  asDeletedHere,
  asDeletedThere,
  asRecordedHere,
  asRecordedThere,
  changeItem,
  discardChanges,
  itemOf,
  type LiftEntry,
  renewCopy,
  uploaded,
} from './liftCopy'
import type { LiftCopyGroup, LiftCopyItem } from './localTables'

/**
 * The two photo addresses differ in kind: `kept:` names a file on this phone, the other a remote
 * one. The discard test below relies on this, because only the remote photo may survive.
 */
const entry: LiftEntry = { content: '异响', buttonValue: 2, imageLst: [{ url: 'kept:1.jpg' }, { url: 'https://oss/2.jpg' }] }
/**
 * Items get the codes I1, I2 and so on by position, unless an item brings its own `code`, which
 * wins because it is spread last. `finish` starts out equal to the number of checked items.
 */
const group = (items: Partial<LiftCopyItem>[], topAssignDataCode = 'DT'): LiftCopyGroup => ({
  assignDataCode: `G-${topAssignDataCode}`,
  assignDataName: '机房',
  topAssignDataCode,
  total: items.length,
  finish: items.filter(({ check }) => check).length,
  subList: items.map((item, index) => ({ code: `I${index + 1}`, name: '', handleCode: '', ...item })),
})
/** Describes an item, such as "edit ✓ C1, 1": mark, result or none, code of the result, number of results in the group. */
const look = ([{ finish, subList }]: LiftCopyGroup[], place = 0) => {
  // `finish` is printed as stored, not counted again from the items, so a wrong recount shows up.
  // An empty `handleCode` leaves a gap before the comma, as in "add ✓ , 1".
  const { actionType = '-', check, handleCode } = subList[place]
  return `${actionType} ${check ? '✓' : '✗'} ${handleCode}, ${finish}`
}

const none = { check: false }
const there = { check: true, handleCode: 'C1' }

// The count moves by the difference in checked items. For "deleted here" it is 1 + 0 - 1 = 0; for
// "deleted here and recorded again" it starts at 0 and becomes 1.
it.each([
  ['recorded here', none, asRecordedHere(entry, false), 'add ✓ , 1'],
  ['changed here', there, asRecordedHere(entry, true), 'edit ✓ C1, 1'],
  ['changed again before its upload', { check: true, actionType: 'add' as const }, asRecordedHere(entry, true), 'add ✓ , 1'],
  [
    'deleted here and recorded again',
    { ...there, check: false, actionType: 'delete' as const },
    asRecordedHere(entry, false),
    'edit ✓ C1, 1',
  ],
  ['saved on the server', { check: true, actionType: 'add' as const }, asRecordedThere(entry, 'C2'), '- ✓ C2, 1'],
  ['deleted here before its upload', { check: true, actionType: 'add' as const }, asDeletedHere(), '- ✗ , 0'],
  ['deleted here', there, asDeletedHere(), 'delete ✗ C1, 0'],
  ['deleted on the server', there, asDeletedThere(''), '- ✗ , 0'],
  ['uploaded', { check: true, actionType: 'add' as const }, uploaded('C2'), '- ✓ C2, 1'],
  ['uploaded as a deletion', { ...there, check: false, actionType: 'delete' as const }, uploaded(''), '- ✗ , 0'],
])('mark and count of an item whose result was %s', (_event, item, change, expected) => {
  expect(look(changeItem([group([item])], 'I1', change))).toBe(expected)
})

it('an item whose code is a number is found and changed by the code as text', () => {
  // The cast is needed because the type allows only text. `toBe` demands the very item of the
  // group, not a copy.
  const groups = [group([{ ...none, code: 91003004 as unknown as string }])]
  expect(itemOf(groups, '91003004')).toBe(groups[0].subList[0])
  expect(look(changeItem(groups, '91003004', asRecordedHere(entry, false)))).toBe('add ✓ , 1')
})

it('a discarded change keeps no photo on the phone, and the count of its group stays', () => {
  // Recording raises the count from 0 to 1. `discardChanges` doesn't recount, so 1 remains
  // although the item is unchecked again.
  const [changed] = discardChanges(changeItem([group([none])], 'I1', asRecordedHere(entry, false)), ['I1'], [])
  expect([look([changed!]), changed!.subList[0].imageLst]).toEqual(['- ✗ , 1', [{ url: 'https://oss/2.jpg' }]])
})

it('a group that is discarded as a whole loses all results, but keeps their codes', () => {
  // Both groups hold an item I1, so only the group code can tell them apart. The second item has
  // no waiting change, yet loses its result too.
  const copy = [
    group([
      { ...there, actionType: 'edit' },
      { ...there, handleCode: 'C2' },
    ]),
    group([there], 'FT'),
  ]
  const [given, other] = discardChanges(copy, [], ['G-DT'])
  expect([look([given!]), look([given!], 1)]).toEqual(['- ✗ C1, 2', '- ✗ C2, 2'])
  expect(look([other!])).toBe('- ✓ C1, 1')
})

it('a new tree replaces items without a waiting change, and leaves the trees of other top items alone', () => {
  const waiting = { check: true, actionType: 'add' as const, content: '异响' }
  const copy = [group([waiting, none, { ...waiting, code: 'GONE' }]), group([waiting], 'FT')]
  // The new tree starts with a count of 1, for I2. The waiting I1 replaces an unchecked item,
  // which gives 2, and GONE, missing from the new tree, is appended, which gives 3.
  const renewed = renewCopy(copy, [group([none, there])], 'DT')
  expect(
    renewed.map(({ topAssignDataCode, finish, subList }) => [
      topAssignDataCode,
      finish,
      subList.map(({ code, check }) => `${code} ${check}`),
    ]),
  ).toEqual([
    ['FT', 1, ['I1 true']],
    ['DT', 3, ['I1 true', 'I2 true', 'GONE true']],
  ])
})

it('if a result is gone from the server, a waiting edit loses its code, and a waiting deletion ends', () => {
  // A waiting deletion is stored unchecked, as `asDeletedHere` leaves it, so `check` depends on
  // the mark.
  const change = (actionType: 'edit' | 'delete') =>
    renewCopy([group([{ ...there, actionType, check: actionType === 'edit' }])], [group([{ check: false }])], 'DT')
  expect([look(change('edit')), look(change('delete'))]).toEqual(['edit ✓ , 1', '- ✗ , 0'])
})
