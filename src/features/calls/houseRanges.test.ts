/*
 * Checks that choices of houses, kept as one list in storage, stay apart by order, use and kind,
 * and are merged only when they are read for one order and use.
 */
import { beforeEach, expect, test } from 'vitest'
import { getStorage, removeStorage } from '@/runtime'
import { readHouseRanges, removeHouseRanges, storeHouseRange } from './houseRanges'

const unit = { level: 4, addrId: 41 }
const key = 'CALL_DISPATCH_HOUSE_ADDR_LIST'

// All choices share this one key, so without the removal a test would also read what an earlier
// one stored.
beforeEach(() => removeStorage(key))

test('parts of the tree and single houses of one order add up; other orders and the supervision have separate choices', () => {
  storeHouseRange('GO1', 'call', 'search', { data: [{ id: 7 }] })
  storeHouseRange('GO1', 'call', 'batch', { data: [{ ...unit, addrId: 9 }], treeData: [] })
  storeHouseRange('GO1', 'call', 'batch', { data: [unit], treeData: [] })
  storeHouseRange('GO1', 'supervise', 'batch', { data: [{ level: 2, addrId: 2 }] })
  storeHouseRange('GO2', 'call', 'batch', { data: [{ level: 3, addrId: 3 }] })
  // The searched house comes back with level 5, which its stored form lacks, and address 9 is
  // gone.
  expect(readHouseRanges('GO1', 'call')).toEqual({ addressList: [{ level: 5, addrId: 7 }, unit], kinds: ['search', 'batch'] })
  // The second choice from the address tree has replaced the first choice at the same place of the list.
  expect(JSON.parse(getStorage<string>(key)).map(({ type }: { type: string }) => type)).toEqual([
    'search',
    'batch',
    'superviseBatch',
    'batch',
  ])

  removeHouseRanges('GO1', 'call')
  expect(readHouseRanges('GO1', 'call')).toEqual({ addressList: [], kinds: [] })
  expect(readHouseRanges('GO1', 'supervise').kinds).toEqual(['batch'])
  expect(readHouseRanges('GO2', 'call').kinds).toEqual(['batch'])
})

test('a choice without houses counts as no choice', () => {
  // The entry is stored all the same; reading skips it because its data is empty.
  storeHouseRange('GO1', 'call', 'search', { data: [] })
  expect(readHouseRanges('GO1', 'call').kinds).toEqual([])
})
