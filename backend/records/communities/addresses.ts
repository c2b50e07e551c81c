import { collection } from '../../collection'
import {
  canvassedCommunity,
  communities,
  largeCommunity,
  largeCommunitySize,
  mainCommunity,
  secondCommunity,
  thirdCommunity,
} from './communities'

/** A place inside a community. The community itself is the root of the tree, and has no node. */
export interface AddressNode {
  addrId: number
  /** 2 group, 3 building, 4 unit, 5 house. */
  level: 2 | 3 | 4 | 5
  /** Ids from the community down to this node. All places below a node hold the node's id here. */
  path: number[]
  /** Name inside the node above: "1702室". */
  singleName: string
  /** Name inside the community: "3幢2单元1702室". */
  name: string
}

/** Houses of a unit. Where nothing is built yet, the building has no name. */
type Unit = [group: string, building: string, unit: string, houses: string[]]

const shops = ['商铺A&B', '商铺C', '商铺D（转角）', '商铺E']
const parking = [
  '地下一层 B1-0316 车位',
  '地下一层 B1-0317 车位',
  '地下一层 B1-0318 车位',
  '地下一层 B1-0319 车位',
  '地下一层 B1-0320 车位',
]
const pair = (floor: number) => [`${floor}01室`, `${floor}02室`]

const units: Record<number, Unit[]> = {
  [mainCommunity.communityId]: [
    ['南苑组团', '3幢', '2单元', [17, 18, 19].flatMap(pair)],
    ['南苑组团', '5幢', '1单元', [1, 2, 3].flatMap(pair)],
    ['北苑组团', '7幢', '1单元', [4, 5, 6].flatMap(pair)],
    ['北苑组团', '9幢', '2单元', [8, 9, 10].flatMap(pair)],
    ['滨河组团', '3#楼', '2单元', ['501', '502', '601', '602', '701', '702']],
    ['滨河组团', '11幢', '1单元', [2, 3, 4].flatMap(pair)],
    ['商铺与车位', '沿街商铺', '一层', shops],
    ['商铺与车位', '地下车库', '地下一层', parking],
  ],
  [secondCommunity.communityId]: [
    ['一期住宅', '1幢', '1单元', [1, 2, 3].flatMap(pair)],
    ['滨河商业街区', '商业1幢', '一层', ['滨河商铺101', '滨河商铺102']],
  ],
  [thirdCommunity.communityId]: [],
  [canvassedCommunity.communityId]: [
    ['东苑', '1幢', '1单元', [1, 2, 3].flatMap(pair)],
    ['东苑', '1幢', '2单元', [1, 2, 3].flatMap(pair)],
    ['东苑', '2幢', '1单元', [1, 2, 3].flatMap(pair)],
    ['东苑', '2幢', '2单元', [1, 2, 3].flatMap(pair)],
    ['西苑', '5幢', '1单元', [1, 2, 3].flatMap(pair)],
    ['西苑', '5幢', '2单元', [1, 2, 3].flatMap(pair)],
    ['西苑', '6幢', '1单元', [9, 10, 11].flatMap(pair)],
    ['沿街商铺', '商铺', '一层', shops.slice(0, 3)],
    ['西苑', '6幢', '2单元', []],
    ['南苑（在建）', '', '', []],
  ],
  3004: [['住宅组团', '1幢', '1单元', ['101室', '102室', '201室']]],
}

/** Houses of each community without an entry in `units`. Most of their owners have asked for a change. */
const fewHouses: Unit[] = [['住宅组团', '1幢', '1单元', [...pair(1), ...pair(2), '301室']]]

/**
 * Returns the units of a large community: four houses on each floor, 25 floors in a unit, two units in a building, five buildings in a
 * group.
 */
function manyHouses(total: number): Unit[] {
  return Array.from({ length: Math.ceil(total / 100) }, (_, index) => {
    const houses = Array.from({ length: Math.min(100, total - index * 100) }, (_, house) => `${(house >> 2) + 1}0${(house & 3) + 1}室`)
    return [`${Math.floor(index / 10) + 1}期组团`, `${(index >> 1) + 1}幢`, `${(index & 1) + 1}单元`, houses]
  })
}

export const addresses = collection<AddressNode>(() =>
  communities.flatMap(({ communityId }) =>
    treeOf(communityId, communityId === largeCommunity.communityId ? manyHouses(largeCommunitySize()) : (units[communityId] ?? fewHouses)),
  ),
)

function treeOf(communityId: number, plan: Unit[]): AddressNode[] {
  const nodes = new Map<string, AddressNode>()
  const place = (above: AddressNode | undefined, singleName: string, name: string) => {
    const path = above?.path ?? [communityId]
    const key = `${path.at(-1)}/${singleName}`
    const addrId = communityId * 100_000 + nodes.size + 1
    const known = nodes.get(key)
    if (known) return known
    const node: AddressNode = {
      addrId,
      level: (path.length + 1) as AddressNode['level'],
      path: [...path, addrId],
      singleName,
      name,
    }
    nodes.set(key, node)
    return node
  }
  for (const [group, building, unit, houses] of plan) {
    const ofGroup = place(undefined, group, group)
    if (!building) continue
    const ofBuilding = place(ofGroup, building, building)
    const ofUnit = place(ofBuilding, unit, building + unit)
    // Names of shops and parking spaces are complete without building and unit.
    for (const house of houses) place(ofUnit, house, /^\d/.test(house) ? building + unit + house : house)
  }
  return [...nodes.values()]
}

/** Returns the ids of groups and buildings of the main community, found by their names. */
export const addressesIn = (...names: string[]) =>
  addresses.filter(({ name, path }) => path[0] === mainCommunity.communityId && names.includes(name)).map(({ addrId }) => addrId)

export const addressesBelow = (addrId: unknown) => addresses.filter(({ path }) => path.at(-2) === Number(addrId))
