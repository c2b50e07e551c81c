import { expect, it } from 'vitest'
import { findEvalTreePath, getEvalWatermarkItemName } from './evalTree'

const items = [
  {
    code: 'A',
    assignDataName: '电梯',
    subNodes: [{ code: 'A1', assignDataName: '轿厢', subNodes: [{ code: 'A11', assignDataName: '照明' }] }],
  },
]
const places = [{ assignDataCode: 'P', assignDataName: '消防', subList: [{ assignDataCode: 'P1', assignDataName: '' }] }]

it.each([
  ['a deep item by the one below the top', items, 'A11', '轿厢'],
  ['a top item by itself', items, 'A', '电梯'],
  ['an item without a name', places, 'P1', '检查项'],
  ['an unknown one', items, 'X', '检查项'],
  ['in a tree that never came', undefined, 'A', '检查项'],
])('a watermark names %s', (_case, tree, code, name) => {
  expect(getEvalWatermarkItemName(tree, code, '检查项')).toBe(name)
})

it('a path leads from the top to the item', () => {
  expect(findEvalTreePath(items, 'A11').map(({ code }) => code)).toEqual(['A', 'A1', 'A11'])
  expect(findEvalTreePath(places, 'P1')).toHaveLength(2)
})
