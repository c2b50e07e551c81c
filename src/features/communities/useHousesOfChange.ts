import { listInvolvedActivities, predictMultipleHouses, type VoterHouseOfOwner } from '@/common/api/crm'
import { alike } from '@/common/utils/copy'
import { usePartData } from '@/mixins/loading/usePartData'
import { useWaitForData } from '@/mixins/loading/useWaitForData'
import { ask, beginQuietly, openPopup, useOnTop, withBusy } from '@/runtime'

export interface HousesOfChange {
  custCodes: string[]
  /** Address ids of the same houses. */
  houseIds: VoterHouseOfOwner['addrId'][]
}

const distinct = <Value>(values: Value[]) => [...new Set(values)]

/**
 * Returns a function to call before a change of owner data. If the owner has other houses, the function asks which of them to change,
 * too. If it returns undefined, don't make the change: the user has closed the sheet or left the page.
 */
export function useHousesOfChange({ custCode, houseId }: { custCode: string; houseId: VoterHouseOfOwner['addrId'] }, title?: string) {
  let searchText = ''
  let isMultipleHouse = false
  let multipleHouse: VoterHouseOfOwner[] = []

  const info = usePartData(
    () => predictMultipleHouses(custCode),
    (found) => {
      isMultipleHouse = found?.isMultiple === true
      multipleHouse = (isMultipleHouse && found?.baseVoterHouseLst) || []
    },
    { immediate: false, keepsOld: false },
  )
  const waitFor = useWaitForData()
  const isOnTop = useOnTop()

  /**
   * Returns the codes of this house as the loaded list has them, for instance as numbers instead of texts, so that they match the
   * codes in the list. If the list lacks the house, returns the given codes.
   */
  const ownHouse = () => multipleHouse.find((house) => alike(house.custCode, custCode)) ?? { custCode, addrId: houseId }

  /**
   * Returns a house with only the fields that the sheet should show. The server may also send others, such as an area, which the sheet
   * would show, too.
   */
  const shownOf = ({ custCode: code, houseName, userName, totalBillId }: VoterHouseOfOwner) => ({
    custCode: code,
    houseName,
    userName,
    totalBillId,
  })

  const showPopup = () =>
    openPopup(
      () => import('./multiple-house-select-popup.vue'),
      {
        title,
        houses: multipleHouse.map(shownOf),
        fixedCodes: [ownHouse().custCode],
        searchText,
        onSearch: (text: string) => void (searchText = text),
      },
      undefined,
    )

  /** Returns the houses to change; this house is always among them. */
  async function chooseHouses(): Promise<HousesOfChange | undefined> {
    void beginQuietly(info.load)
    // If this load gets no response, the houses of the last load count.
    await waitFor(info)
    if (!isOnTop()) return undefined
    const chosen = isMultipleHouse ? await showPopup() : []
    const own = ownHouse()
    return (
      chosen && {
        custCodes: distinct([...chosen, own.custCode]),
        houseIds: distinct([...multipleHouse.filter((house) => chosen.includes(house.custCode)).map((house) => house.addrId), own.addrId]),
      }
    )
  }

  return chooseHouses
}

/** Returns the server's text about running meetings and surveys that a change of these households affects; empty if there are none. */
export async function textOnActivities(communityId: number | string, custCodeList: string[]): Promise<string> {
  const { data } = await withBusy('', () => listInvolvedActivities({ communityId, custCodeList }))
  return data ?? ''
}

/** Asks the user before a person or a phone number is removed from these households, and names the affected activities. */
export async function agreesToDelete(what: string, communityId: number | string, custCodes: string[]): Promise<boolean> {
  const text = await textOnActivities(communityId, custCodes)
  const content = `当前删除${what}${text || '是否确认提交？'}`
  return (await ask({ title: '删除确认', content, confirmText: '确认', danger: true })) === 'confirm'
}
