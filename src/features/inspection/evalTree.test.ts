/*
 * Checks the lookup of a node by its code, and the watermark name derived from the path found, on
 * two small trees whose fields are named differently.
 */
import { expect, it } from 'vitest'
import { findEvalTreePath, getEvalWatermarkItemName } from './evalTree'

/**
 * Three levels deep: the path to A11 is A, A1, A11, and its second node gives 轿厢, not 照明.
 */
const items = [
  {
    code: 'A',
    assignDataName: '电梯',
    subNodes: [{ code: 'A1', assignDataName: '轿厢', subNodes: [{ code: 'A11', assignDataName: '照明' }] }],
  },
]
/**
 * P1 has an empty name, so the fallback must appear, not 消防 from the node above.
 */
const places = [{ assignDataCode: 'P', assignDataName: '消防', subList: [{ assignDataCode: 'P1', assignDataName: '' }] }]

it.each([
  ['of a deep item names the item below the top one', items, 'A11', '轿厢'],
  ['of a top item names this item', items, 'A', '电梯'],
  ['of an item without a name shows the fallback', places, 'P1', '检查项'],
  ['of an unknown item shows the fallback', items, 'X', '检查项'],
  ['shows the fallback if the tree is missing', undefined, 'A', '检查项'],
])('a watermark %s', (_case, tree, code, name) => {
  expect(getEvalWatermarkItemName(tree, code, '检查项')).toBe(name)
})

it('findEvalTreePath returns the nodes from the top down to the item', () => {
  expect(findEvalTreePath(items, 'A11').map(({ code }) => code)).toEqual(['A', 'A1', 'A11'])
  // Place nodes have no `code` to compare, so the test counts the path: P, then P1.
  expect(findEvalTreePath(places, 'P1')).toHaveLength(2)
})
