import { expect, it } from 'vitest'
import { createHouseChoice } from './houseChoice'

const houses = ['3幢1702室', '7幢402室', '7幢403室'].map((houseName, index) => ({ houseName, custCode: `C${index}` }))

function open(entries = houses) {
  const choice = createHouseChoice(entries, ['C0'])
  const state = () => ({ chosen: choice.chosen().map(({ custCode }) => custCode), shown: choice.filterHouseList.value.length })
  return { ...choice, state }
}

it('the house itself stays ticked, whatever the user taps', () => {
  const { handleSelectHouse, handleSelectAll, isSelectAll, state } = open()
  handleSelectHouse(houses[0])
  handleSelectHouse(houses[1])
  expect(state().chosen).toEqual(['C0', 'C1'])
  handleSelectAll()
  expect(isSelectAll.value).toBe(true)
  handleSelectAll()
  expect(state().chosen).toEqual(['C0'])
})

it('"all" means all houses and shows them, until the next search or tick', () => {
  const { handleFilterHouse, handleSelectHouse, handleSelectAll, state } = open()
  handleFilterHouse('402')
  expect(state().shown).toBe(1)
  handleSelectAll()
  expect(state()).toEqual({ chosen: ['C0', 'C1', 'C2'], shown: 3 })
  handleSelectHouse(houses[2])
  expect(state()).toEqual({ chosen: ['C0', 'C1'], shown: 1 })

  const keeping = createHouseChoice(houses, [], '402', true)
  keeping.handleSelectAll()
  expect([keeping.chosen().length, keeping.filterHouseList.value.length]).toEqual([3, 1])
})

it('begins with the earlier search text', () => {
  const { filterHouseList } = createHouseChoice(houses, ['C2'], '7幢')
  expect(filterHouseList.value).toHaveLength(2)
})

it('without any house, all houses count as ticked', () => {
  const { isSelectAll, state } = open([])
  expect(isSelectAll.value).toBe(true)
  expect(state().chosen).toEqual([])
})
