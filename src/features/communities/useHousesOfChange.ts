import { useTemplateRef } from 'vue'
import { listInvolvedActivities, predictMultipleHouses, type VoterHouseOfOwner } from '@/common/api/crm'
import { withBusy } from '@/runtime'

export interface HousesOfChange {
  custCodes: string[]
  /** The same houses by their address ids. */
  houseIds: VoterHouseOfOwner['addrId'][]
}

interface Popup {
  showPopup(houses: VoterHouseOfOwner[], fixed: string[]): Promise<VoterHouseOfOwner[] | undefined>
}

const distinct = <Value>(values: Value[]) => [...new Set(values)]

/**
 * A change of owner data may reach the owner's other houses too. Gives what asks the user for them, in the popup that
 * the page holds: `<multiple-house-select-popup ref="otherHouses" />`. Nothing comes back when it was closed: then the
 * change ends there.
 */
export function useHousesOfChange({ custCode, houseId }: { custCode: string, houseId: VoterHouseOfOwner['addrId'] }) {
  const popup = useTemplateRef<Popup>('otherHouses')
  let isMultipleHouse = false
  let multipleHouse: VoterHouseOfOwner[] = []

  /** Never rejects: without an answer the last one holds. */
  async function getMultipleHouseInfo(): Promise<void> {
    const reply = await withBusy('', () => predictMultipleHouses(custCode)).catch(() => undefined)
    if (!reply) return
    isMultipleHouse = reply.data?.isMultiple === true
    multipleHouse = (isMultipleHouse && reply.data?.baseVoterHouseLst) || []
  }

  /** This house is always among them. */
  async function chooseHouses(): Promise<HousesOfChange | undefined> {
    await getMultipleHouseInfo()
    const chosen = isMultipleHouse ? await popup.value?.showPopup(multipleHouse, [custCode]) : []
    return chosen && {
      custCodes: distinct([...chosen.map((house) => house.custCode), custCode]),
      houseIds: distinct([...chosen.map((house) => house.addrId), houseId]),
    }
  }

  return chooseHouses
}

/** What the server says of running meetings and surveys that a change of these households touches; empty when there are none. */
export async function textOnActivities(communityId: number | string, custCodeList: string[]): Promise<string> {
  const { data } = await withBusy('', () => listInvolvedActivities({ communityId, custCodeList }))
  return data ?? ''
}
