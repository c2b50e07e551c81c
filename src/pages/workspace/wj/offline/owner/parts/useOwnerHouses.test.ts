// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { predictMultipleHousesByAddress } from '@/common/api/crm'
import { openPage } from '@/runtime/testing/openPage'
import { useOwnerHouses } from './useOwnerHouses'

vi.mock('@/common/api/crm', () => ({ predictMultipleHousesByAddress: vi.fn() }))

test('the house itself is ticked and sent once, also if the list has its code as a number', async () => {
  const data = { isMultiple: true, baseVoterHouseLst: [46, 47].map((custCode) => ({ custCode })) }
  vi.mocked(predictMultipleHousesByAddress).mockResolvedValue({ code: '0000', msg: '', data } as never)
  const { ownCode, custCodes, toggleAll, load } = await openPage(() => useOwnerHouses(1))
  ownCode.value = '46'
  expect(custCodes.value).toEqual(['46'])
  await load()
  expect(custCodes.value).toEqual([46])
  toggleAll()
  expect(custCodes.value).toEqual([46, 47])
})
