// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { onReturn, toast } from '@/runtime'
import { useHousePager } from './useHousePager'

vi.mock('@/runtime', () => ({
  toast: vi.fn(),
  onReturn: vi.fn(),
  useBusy: () => () => ({ end: vi.fn() }),
  useLatest: () => () => () => true,
}))

const houses = (...ids: number[]) => ids.map((id) => ({ id }))
const load = vi.fn()

function openSecondHouse(pageNo = 4) {
  const pager = useHousePager<{ id: number }, { search: string }>(
    { conditions: { search: '3幢' }, pageNo, pageSize: 2, total: 9, rows: houses(1, 2), index: 1 },
    load,
    ['id'],
  )
  return { ...pager, id: () => pager.house.value?.id }
}

beforeEach(() => vi.resetAllMocks())

test('after the last loaded house, the next page of the list is requested', async () => {
  const pager = openSecondHouse()
  load.mockResolvedValueOnce({ rows: houses(3, 4) }).mockResolvedValueOnce({ rows: houses(5) })
  await pager.next()
  expect(load).toHaveBeenLastCalledWith(5, 2, { search: '3幢' })
  expect(pager.id()).toBe(3)
  await pager.next()
  await pager.next()
  expect(pager.id()).toBe(5)
  // A short page is the last one.
  await pager.next()
  expect(load).toHaveBeenCalledTimes(2)
  expect(toast).toHaveBeenCalledWith('再怎么滑也没有了')
})

test('a page that failed to load is requested again, and no house is left out', async () => {
  const pager = openSecondHouse()
  load.mockRejectedValueOnce(new Error('no network')).mockResolvedValueOnce({ rows: houses(3, 4) })
  await pager.next()
  expect(pager.id()).toBe(2)
  await pager.next()
  expect(load.mock.calls.map(([pageNo]) => pageNo as number)).toEqual([5, 5])
  expect(pager.id()).toBe(3)
})

test('after a visit, the next house is the one that has moved up in the list', async () => {
  const pager = openSecondHouse(1)
  const [comeBack] = vi.mocked(onReturn).mock.calls[0]
  comeBack()
  expect(pager.loaded().pageNo).toBe(0)
  load.mockResolvedValueOnce({ rows: houses(1, 3) })
  await pager.next()
  expect(load).toHaveBeenLastCalledWith(1, 2, { search: '3幢' })
  expect(pager.id()).toBe(3)
})

test('after a colleague has visited a house, the next house is the one that has moved up in the list', async () => {
  const pager = openSecondHouse(1)
  load.mockResolvedValueOnce({ rows: houses(4, 5), total: 8 }).mockResolvedValueOnce({ rows: houses(2, 3), total: 8 })
  await pager.next()
  expect(load.mock.calls.map(([pageNo]) => pageNo as number)).toEqual([2, 1])
  expect(pager.id()).toBe(3)
})
