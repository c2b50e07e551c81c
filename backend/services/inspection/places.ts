/*
 * Lists the places of a project by kind, as a scored level, a tree or a flat list, and adds new
 * areas. Where a reading request names an `itemId`, `kinds` turns it into the kind of place.
 * Scores are worked out on request from the bottom up: the lowest places are scored from their
 * results, and places above them take a mean. Codes leave one of the trees with a prefix, and the
 * call that adds an area expects its parent code in that same form.
 */
import type { EvalAccessPoint, EvalAddrTreeNode, EvalRefPointNode } from '@/common/api/evalPlaces'
import type { PageOfRows } from '@/common/utils/request'
import { itemsBelow } from '../../records/inspection/checkItems'
import { currentCycleCode } from '../../records/inspection/cycles'
import { addPlace, type InspectionPlace, inspectionPlaces, type PlaceKind, placesBelow, placeTree } from '../../records/inspection/places'
import { projectByCode } from '../../records/inspection/projects'
import { scoresIn } from '../../records/inspection/results'
import { fail, pageOf, service } from '../../service'

/** Kinds of places by `itemId`. */
const kinds: Record<string, PlaceKind> = { 1: 'floor', 2: 'lift', 3: 'area', 4: 'document', 6: 'point', 7: 'area' }

/**
 * Put before the code in the selected tree and again when a parent is looked up. Both uses must
 * stay the same, or a parent chosen from the tree is no longer found.
 */
const addressPrefix = 'DZ'

/** Returns an assessment point or an area with the score of its present cycle. A group has the mean score of the places below it. */
function accessPoint(place: InspectionPlace): EvalAccessPoint {
  // A place that names no community of its own takes the community of the project.
  const { assignCode, code: pointCode, name: pointName, communityId = projectByCode(assignCode).communityId } = place
  // Only places of the same kind count as being below, so a place with children of other kinds
  // alone is still a leaf and is scored itself.
  const below = placesBelow(assignCode, pointCode)
    .filter(({ kind }) => kind === place.kind)
    .map(accessPoint)
  const point = { pointCode, pointName, pointId: communityId, leaf: !below.length }
  if (!below.length) {
    const { currentScore, percent100 } = scoresIn(itemsBelow({ assignCode, code: '' }), currentCycleCode(assignCode), communityId)
    return { ...point, currentScore, percent100 }
  }
  // Places without a score are left out, so they don't pull the mean down as zeros would.
  const known = below.filter(({ currentScore }) => currentScore !== undefined)
  // Scores of 80, 91 and none give 171 / 2 = 85.5, rounded to 86. Each level rounds, so a higher
  // group averages rounded numbers. It must not be called with an empty `known`, which would give
  // 0 / 0; the next line sees to that.
  const mean = (field: 'currentScore' | 'percent100') => Math.round(known.reduce((sum, one) => sum + one[field]!, 0) / known.length)
  return known.length ? { ...point, currentScore: mean('currentScore'), percent100: mean('percent100') } : point
}

export default service({
  'GET /eval/app/point/serviceaccess/layer/list': ({ query }): PageOfRows<EvalAccessPoint> => {
    const places = placesBelow(query.assignCode, query.parentCode ?? '').filter(({ kind }) => kind === kinds[query.itemId!])
    // 1 sorts from low to high and 2 from high to low. Any other value gives 0, which keeps the
    // stored order.
    const direction = { 1: 1, 2: -1 }[query.scoreOrder!] ?? 0
    const points = places.map(accessPoint)
    // Sorts before the page is cut, so the order runs across pages. A place without a score is
    // sorted as 0.
    if (direction) points.sort((one, other) => ((one.currentScore ?? 0) - (other.currentScore ?? 0)) * direction)
    return pageOf(points, query)
  },

  'GET /eval/assign/point/selected/tree': ({ query }): EvalRefPointNode[] =>
    placeTree(query.code, kinds[query.itemId!]!, ({ code, name }, level, subNodes: EvalRefPointNode[]) => ({
      code,
      pointName: name,
      itemPointCode: addressPrefix + code,
      level,
      subNodes,
    })),

  'POST /eval/item/point/create': ({ body }) => {
    const { assignCode, itemPointName, parentCode } = body
    projectByCode(assignCode)
    // The parent code arrives with the prefix, so the prefix is added to each stored code before
    // comparing. Without a parent code the area goes to the top level; with an unknown one the
    // call fails.
    const parent = parentCode
      ? (inspectionPlaces.find(({ code }) => addressPrefix + code === parentCode) ?? fail('上级参照物不存在'))
      : undefined
    // Compares with places of any kind under the same parent, not just areas.
    if (placesBelow(assignCode, parent?.code ?? '').some(({ name }) => name === itemPointName)) fail('该参照物已存在')
    addPlace(assignCode, 'area', itemPointName, parent)
  },

  'GET /eval/assign/point/addr/tree': ({ query }): EvalAddrTreeNode[] =>
    placeTree(query.assignCode, kinds[query.itemId!]!, ({ code, name }, _level, childNodes: EvalAddrTreeNode[]) => ({
      code,
      name,
      isLeaf: !childNodes.length,
      childNodes,
    })),

  'GET /eval/assign/point/list': ({ query }): { code: string; pointName: string }[] =>
    inspectionPlaces
      .filter(({ assignCode, kind }) => assignCode === query.assignCode && kind === kinds[query.itemId!])
      .map(({ code, name }) => ({ code, pointName: name })),
})
