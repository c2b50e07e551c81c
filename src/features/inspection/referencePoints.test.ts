// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { EvalRefPointNode } from '@/common/api/evalPlaces'
import { waysDown } from '@/components/tree-picker/treeNodes'
import { offeredPoints, placesForPoint, pointsBelow, type ReferenceTrees, type Structure } from './referencePoints'

/** Creates a branch in which each name lies below the previous one. */
const branch = ([pointName, ...below]: string[], level = 1): EvalRefPointNode => ({
  code: pointName!,
  pointName: pointName!,
  itemPointCode: `DZ${pointName}`,
  level,
  subNodes: below.length ? [branch(below, level + 1)] : [],
})

/**
 * Levels follow the order of the names: 南苑 1, 3幢 2, 1单元 3, 2层 4. `code` and `itemPointCode` differ
 * by "DZ", so a mix-up of the two makes the tests fail.
 */
const trees: ReferenceTrees = {
  floorPoint: [branch(['南苑', '3幢', '1单元', '2层'])],
  liftPoint: [branch(['南苑', '3幢', '1单元', '2层', '1号电梯'])],
  publicPoint: [branch(['车库', '东区']), branch(['东门'])],
}

// For floors, depth 1 gives a deepest level of 3, so the way ends at 1单元 without 2层. Lifts and
// public areas are offered down to their last point.
test.each<[Structure, string[]]>([
  [[0, 0], ['南苑/3幢']],
  [[0, 1], ['南苑/3幢/1单元']],
  [[0, 2], ['南苑/3幢/1单元/2层']],
  [[1, 0], ['南苑/3幢/1单元/2层/1号电梯']],
  [
    [2, 0],
    ['车库/东区', '东门'],
  ],
])('structure %j offers %j', (structure, ways) => {
  expect(waysDown(offeredPoints(trees, structure)).map((way) => way.map(({ text }) => text).join('/'))).toEqual(ways)
})

test('a point can be added at the shown level, or below one of its points', () => {
  const offered = offeredPoints(trees, [2, 0])
  const places = (above: typeof offered) => placesForPoint(above, trees.publicPoint).map(({ text, parentCode }) => `${text} ${parentCode}`)
  expect(places([])).toEqual(['加到当前层级 ', '加到车库下 DZ车库', '加到东门下 DZ东门'])
  // The chosen point is looked up by its `value` and comes first, followed by the points right
  // below it.
  expect(places([offered[0]])).toEqual(['加到车库下 DZ车库', '加到东区下 DZ东区'])
})

// 东门 has an empty `subNodes`, so its list of names joins to an empty text.
test.each([
  ['', '车库,东门'],
  ['DZ车库', '东区'],
  ['DZ东门', ''],
])('points right below "%s" are "%s"', (parentCode, names) => {
  expect(
    pointsBelow(trees.publicPoint, parentCode)
      .map(({ pointName }) => pointName)
      .join(),
  ).toBe(names)
})
