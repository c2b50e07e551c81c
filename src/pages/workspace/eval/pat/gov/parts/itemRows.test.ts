import { expect, test } from 'vitest'
import type { EvalItemInCycle } from '@/common/api/evalItems'
import { type ItemRow, itemRows, parentCodeOf, scoreText, shownOf, wayFrom } from './itemRows'

const item = (given: Partial<EvalItemInCycle>): EvalItemInCycle => ({
  assignDataCode: 'A',
  assignDataName: '门岗',
  leaf: true,
  evalType: 20,
  dataType: 0,
  ...given,
})

// The server may send types as text.
test.each([
  ['a leaf by cycle', {}, 1, false, 'results', 'count'],
  ['one of its results', {}, 1, false, 'placedForm', 'all', true],
  ['a leaf by cycle with a score', {}, 2, false, 'form', 'brief'],
  ['a leaf by point', { evalType: '21' }, 2, false, 'form', 'all'],
  ['lifts at the top', { leaf: false, dataType: '1' }, 1, true, 'lift', 'count'],
  ['houses at the top', { leaf: false, dataType: 3 }, 2, true, 'house', 'count'],
  ['lifts further down', { leaf: false, dataType: 1 }, 1, false, 'items', 'count'],
  ['lifts by point', { leaf: false, dataType: 1, evalType: 21 }, 1, true, 'items', 'count'],
] as const)('%s', (_what, given, btnType, isTop, way, shown, isResult: boolean = false) => {
  const row = { item: item(given), isResult }
  expect([wayFrom(row, { btnType }, isTop), shownOf(row, { btnType })]).toEqual([way, shown])
})

test('the results of an item are found in the list of its level', () => {
  const levels = [
    { title: '', code: '' },
    { title: '秩序', code: 'ZX' },
    { title: '门岗', code: 'A', hasResults: true },
  ]
  const handles = [{ handleCode: '1' }, { handleCode: '2' }] as EvalItemInCycle['handles']
  const rows = itemRows({ list: [item({ assignDataCode: 'B' }), item({ handles })] }, levels[2])
  expect(parentCodeOf(levels)).toBe('ZX')
  expect(rows.map(({ result }) => result?.handleCode)).toEqual(['1', '2'])
  expect(itemRows({ list: [] }, levels[2])).toEqual([])
})

test.each([
  [{ scoreValue: 8, scoreLimit: 10 }, '分数: 8/10'],
  [{}, '分数: 0/5'],
])('a result with %j shows "%s"', (result, text) => {
  expect(scoreText({ item: item({ totalScore: 5 }), result: result as ItemRow['result'], isResult: true })).toBe(text)
})
