// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { listNextAddrNodes } from '@/common/api/res'
import { createAddressChoice } from './addressRange'

// Without a factory, Vitest replaces the module's functions with mocks that return undefined, so
// listNextAddrNodes needs the implementation given before each test.
vi.mock('@/common/api/res')
/**
 * Names of the addresses below each parent id. An id is the parent's id times ten plus the
 * position, so node(1, 0) is 10, node(10, 0) is 100 and node(100, 1) is 1001, the unit 2单元.
 */
const below: Record<number, string[]> = { 1: ['南苑', '北苑'], 10: ['1幢', '2幢'], 11: ['3幢'], 100: ['1单元', '2单元'], 101: [] }
const node = (parent: number, position: number) => ({ addrId: parent * 10 + position, name: below[parent][position] })

beforeEach(() => {
  vi.mocked(listNextAddrNodes).mockImplementation((async (id: number) => ({
    data: { retLst: below[id].map((_, position) => node(id, position)) },
  })) as never)
})

async function start() {
  const choice = createAddressChoice({ communityId: 1, communityName: '锦绣江南' })
  // Opening loads the addresses below the community and moves on to level 1, where taps count; on
  // level 0 a fixed community ignores them.
  await choice.open()
  return choice
}

const tabNames = ({ tabs }: Awaited<ReturnType<typeof start>>) => tabs.value.map(({ name }) => name)

test('a range reaches down to the shown level', async () => {
  const choice = await start()
  expect(choice.confirm()).toEqual({ addrId: 1, addrLevel: 1, text: '' })
  await choice.tap(node(1, 0))
  expect(choice.confirm()).toEqual({ addrId: 10, addrLevel: 2, text: '南苑' })
  await choice.tap(node(10, 0))
  await choice.tap(node(100, 1))
  expect(tabNames(choice)).toEqual(['小区', '南苑', '1幢', '2单元'])
  expect(choice.confirm()).toEqual({ addrId: 1001, addrLevel: 4, text: '南苑/1幢/2单元' })
  // Going back changes only the shown level. The path keeps its four entries, but confirm cuts it
  // after the first.
  await choice.showLevel(0)
  expect(choice.confirm()).toEqual({ addrId: 1, addrLevel: 1, text: '' })
})

test('a second tap on an address removes the address and all levels below', async () => {
  const choice = await start()
  await choice.tap(node(1, 0))
  await choice.tap(node(10, 0))
  await choice.showLevel(1)
  await choice.tap(node(1, 0))
  expect(tabNames(choice)).toEqual(['小区', '请选择'])
})

test('after a cancelled choice, the sheet opens with the range confirmed last and the addresses below', async () => {
  const choice = await start()
  await choice.tap(node(1, 0))
  // The confirmed path survives later taps because each tap assigns a new array instead of
  // changing the old one.
  choice.confirm()
  await choice.showLevel(1)
  await choice.tap(node(1, 1))
  await choice.open()
  expect(tabNames(choice)).toEqual(['小区', '南苑', '请选择'])
  expect(choice.nodes.value).toEqual([node(10, 0), node(10, 1)])
})
