import type { EvalRefPointNode } from '@/common/api/evalPlaces'
import { walkTree } from '@/common/utils/utils'
import type { TreeNode } from '@/components/tree-picker/treeNodes'
import { findEvalTreePath } from './evalTree'
import type { CheckItemSetting, ProjectCopy } from './projectCopy'

/**
 * Reference points among which the user chooses. `kind`: 0 floors, 1 lifts, 2 public areas. `depth` counts only for floors and is the
 * deepest level of the choice: 0 building, 1 unit, 2 floor.
 */
export type Structure = [kind: number, depth: number]

interface StructureKind {
  text: string
  part: 'floorPoint' | 'liftPoint' | 'publicPoint'
  depths: string[]
}

export const structureKinds: StructureKind[] = [
  { text: '楼层结构', part: 'floorPoint', depths: ['到楼栋', '到单元', '到楼层'] },
  { text: '电梯结构', part: 'liftPoint', depths: ['电梯'] },
  { text: '公区结构', part: 'publicPoint', depths: ['公区'] },
]

export type ReferenceTrees = Required<Pick<ProjectCopy, StructureKind['part']>>

export const structureText = ([kind, depth]: Structure) =>
  kind === 0 ? `${structureKinds[0].text}/${structureKinds[0].depths[depth]}` : structureKinds[kind].depths[0]

/** Returns the structure that is set for a check item. */
export const structureOf = ({ type, level }: Pick<CheckItemSetting, 'type' | 'level'>): Structure => [type - 1, type === 1 ? level - 1 : 0]

/** Tells whether the structure is a public area. Users can add points only there. */
export const isPublicArea = (structure?: Structure) => structure?.[0] === 2

export interface ReferencePoint extends TreeNode {
  itemPointCode?: string
}

/** Returns the tree in which the user chooses a point, down to the deepest level of the structure. */
export function offeredPoints(trees: ReferenceTrees, [kind, depth]: Structure): ReferencePoint[] {
  // Level 1 holds the groups of a community, level 2 the buildings.
  const deepest = kind === 0 ? depth + 2 : Infinity
  const offer = (nodes: EvalRefPointNode[]): ReferencePoint[] =>
    nodes.map(({ code, pointName, itemPointCode, level, subNodes }) => ({
      value: code,
      text: pointName,
      itemPointCode,
      children: subNodes?.length && level < deepest ? offer(subNodes) : undefined,
    }))
  return offer(trees[structureKinds[kind].part])
}

interface PlaceForPoint {
  text: string
  /** `itemPointCode` of the point below which the new point is added. Empty: the new point goes to the top. */
  parentCode: string
}

const below = (text: string, parentCode?: string): PlaceForPoint => ({ text: `加到${text}下`, parentCode: parentCode || '' })

/** Returns the places where a new point can be added. `above`: the nodes chosen above the level that the user sees. */
export function placesForPoint(above: ReferencePoint[], publicPoint: EvalRefPointNode[]): PlaceForPoint[] {
  const belowAll = (nodes: EvalRefPointNode[] | null | undefined) =>
    (nodes ?? []).map(({ pointName, itemPointCode }) => below(pointName, itemPointCode))
  const parent = above[above.length - 1]
  if (!parent) return [{ text: '加到当前层级', parentCode: '' }, ...belowAll(publicPoint)]
  const node = findEvalTreePath(publicPoint, parent.value).pop()
  return node ? [below(node.pointName, node.itemPointCode), ...belowAll(node.subNodes)] : []
}

/** Returns the points right below the one with this `itemPointCode`, or the top points if the code is empty. */
export function pointsBelow<Point extends { itemPointCode?: string; subNodes?: Point[] | null }>(
  tree: Point[],
  parentCode: string,
): Point[] {
  if (!parentCode) return tree
  const found: Point[] = []
  walkTree(tree, 'subNodes', ({ itemPointCode, subNodes }) => void (itemPointCode === parentCode && found.push(...(subNodes ?? []))))
  return found
}
