// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { chosenPlaces, countTicks, housesOf, restoreTicks, tickAll, treeOf } from './houseTree'

const groups = [
  {
    key: 2,
    title: '东苑',
    level: 2,
    children: [
      {
        key: 3,
        title: '1幢',
        level: 3,
        children: [
          { key: 4, title: '1单元', level: 4 },
          { key: 5, title: '2单元', level: 4 },
        ],
      },
    ],
  },
]
const loaded = [
  { id: 6, name: '101室' },
  { id: 7, name: '102室' },
]

test('units count as a whole until single houses are chosen, also when the page opens again', () => {
  const tree = treeOf(1, '翠湖', groups)
  const building = tree.children[0].children[0]
  // The community itself is ticked from the start, but only the lowest nodes count, and both units
  // are still unticked.
  expect(chosenPlaces(tree)).toEqual([])
  tickAll(building, true)
  const [unit] = building.children
  // The unit has no children yet, so its houses take over its own tick.
  const houses = housesOf(unit, loaded)
  expect(houses.map(({ check }) => check)).toEqual([true, true])
  houses[0].check = false
  unit.children = houses
  ;[unit, building].forEach(countTicks)
  // The unit must be counted before the building, which reads the unit's new state. Both units are
  // still ticked, so the building counts 2, but one of them is no longer complete.
  expect([unit.chooseNum, building.chooseNum, building.allCheck]).toEqual([1, 2, false])
  const again = treeOf(1, '翠湖', groups)
  restoreTicks(again, [tree])
  // Unit 4 got its houses back from the saved tree and is replaced by house 7. Unit 5 was never
  // opened, so it is sent as a whole.
  expect(chosenPlaces(again)).toEqual([
    { level: 5, addrId: 7 },
    { level: 4, addrId: 5 },
  ])
})

test('a community without groups is chosen as a whole', () => {
  expect(chosenPlaces(treeOf(1, '翠湖', []))).toEqual([{ level: 1, addrId: 1 }])
})
