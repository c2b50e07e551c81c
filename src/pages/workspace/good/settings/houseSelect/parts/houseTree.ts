import type { AddressRange } from '@/common/api/callAllocation'
import type { AddrChildNode, StructureNode } from '@/common/api/res'
import { walkTree, walkTreeLeaves } from '@/common/utils/utils'

/** A community, group, building, unit or house, with its tick. */
export interface HouseNode {
  key: StructureNode['key']
  title: string
  level: number
  check: boolean
  /** Number of ticked nodes directly below. */
  chooseNum: number
  /** All nodes below are ticked. */
  allCheck?: boolean
  children: HouseNode[]
}

const unitLevel = 4

const unticked = ({ children, ...node }: StructureNode): HouseNode => ({
  ...node,
  check: false,
  chooseNum: 0,
  children: (children ?? []).map(unticked),
})

/** Returns the tree of a community. Without groups, the community is chosen as a whole. */
export const treeOf = (key: HouseNode['key'], title: string, groups: StructureNode[]): HouseNode => ({
  key,
  title,
  level: 1,
  check: true,
  chooseNum: 0,
  children: groups.map(unticked),
})

/** Ticks or unticks a node and all nodes below, including houses that are already loaded. */
export function tickAll(node: HouseNode, check: boolean): void {
  walkTree([node], 'children', (each) => {
    each.check = each.allCheck = check
    each.chooseNum = check ? each.children.length : 0
  })
}

/** Updates a node after a change below. The node is ticked as soon as one of its children is. */
export function countTicks(node: HouseNode | undefined): void {
  if (!node?.children.length) return
  node.chooseNum = node.children.filter(({ check }) => check).length
  node.check = node.chooseNum > 0
  node.allCheck = node.children.every(({ check, allCheck, children }) => check && (allCheck || !children.length))
}

/** Restores saved ticks. Groups, buildings and units that are new since the save stay unticked. */
export function restoreTicks(tree: HouseNode, saved: HouseNode[]): void {
  const before = new Map<string, HouseNode>()
  walkTree(saved, 'children', (node) => before.set(`${node.level}/${node.key}`, node))
  walkTree([tree], 'children', (node) => {
    const old = before.get(`${node.level}/${node.key}`)
    if (!old) return
    Object.assign(node, { check: old.check, chooseNum: old.chooseNum, allCheck: old.allCheck })
    if (node.level === unitLevel) node.children = old.children
  })
  for (const group of tree.children) {
    group.children.forEach(countTicks)
    countTicks(group)
  }
  countTicks(tree)
}

/** Returns the houses of a unit with their ticks. If a ticked unit was never opened, all its houses are ticked. */
export function housesOf(unit: HouseNode, loaded: AddrChildNode[]): HouseNode[] {
  const ticked = new Set(unit.children.filter(({ check }) => check).map(({ key }) => key))
  return loaded.map(({ id, name, singleName, spellName, level = 5 }) => ({
    key: id,
    title: singleName || spellName || name,
    level,
    chooseNum: 0,
    children: [],
    check: unit.children.length ? ticked.has(id) : unit.check,
  }))
}

export function chosenPlaces(tree: HouseNode): AddressRange[] {
  const places: AddressRange[] = []
  walkTreeLeaves([tree], 'children', ({ check, level, key }) => check && places.push({ level, addrId: key } as AddressRange))
  return places
}
