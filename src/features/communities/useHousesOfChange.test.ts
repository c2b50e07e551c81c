// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { predictMultipleHouses } from '@/common/api/crm'
import { openPage } from '@/runtime/testing/openPage'
import { createHouseChoice } from './houseChoice'
import { useHousesOfChange } from './useHousesOfChange'

vi.mock('@/common/api/crm', () => ({ predictMultipleHouses: vi.fn() }))
// The other exports stay real. The stubbed popup returns just the houses whose codes match
// `fixedCodes` strictly, as a set compares them.
vi.mock(import('@/runtime'), async (importOriginal) => ({
  ...(await importOriginal()),
  /** The user ticks nothing, and confirms. */
  openPopup: (async (
    _popup: unknown,
    { houses, fixedCodes }: { houses: { custCode: string; houseName: string }[]; fixedCodes: string[] },
  ) =>
    createHouseChoice(houses, fixedCodes)
      .chosen()
      .map(({ custCode }) => custCode)) as never,
}))

test('the house itself is ticked and sent once, also if the server sends its codes as numbers', async () => {
  // The list has the number 46, the caller the text '46'. If the text went into `fixedCodes`, no
  // house would be ticked, and `distinct` couldn't merge the two forms.
  const baseVoterHouseLst = [46, 47].map((code) => ({
    custCode: code as never,
    addrId: code,
    houseName: '',
    userName: '',
    totalBillId: '',
  }))
  vi.mocked(predictMultipleHouses).mockResolvedValue({ code: '0000', msg: '', data: { isMultiple: true, baseVoterHouseLst } })
  const chooseHouses = await openPage(() => useHousesOfChange({ custCode: '46', houseId: '46' }))
  // House 47 stays out because nothing ticks it. The address id is also the number from the list,
  // not the given text.
  expect(await chooseHouses()).toEqual({ custCodes: [46], houseIds: [46] })
})
