import { listInvolvedActivities, predictMultipleHouses, type VoterHouseOfOwner } from '@/common/api/crm'
import { alike } from '@/mixins/saving/copy'
import { usePartData } from '@/mixins/loading/usePartData'
import { useWaitForData } from '@/mixins/loading/useWaitForData'
import { ask, beginQuietly, openPopup, useOnTop, withBusy } from '@/runtime'

export interface HousesOfChange {
  custCodes: string[]
  /** The same houses by their address ids. */
  houseIds: VoterHouseOfOwner['addrId'][]
}

const distinct = <Value>(values: Value[]) => [...new Set(values)]

/**
 * A change of owner data may reach the owner's other houses too. Gives what asks the user for them; nothing comes back when
 * that was closed: then the change ends there.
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

  /** This house as the server writes it: its codes may be numbers there, which an address holds as texts. */
  const ownHouse = () => multipleHouse.find((house) => alike(house.custCode, custCode)) ?? { custCode, addrId: houseId }

  /** Without what else the server may tell, such as an area. */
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

  /** This house is always among them. */
  async function chooseHouses(): Promise<HousesOfChange | undefined> {
    void beginQuietly(info.load)
    // Without a response the last one holds.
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

/** What the server says of running meetings and surveys that a change of these households touches; empty when there are none. */
export async function textOnActivities(communityId: number | string, custCodeList: string[]): Promise<string> {
  const { data } = await withBusy('', () => listInvolvedActivities({ communityId, custCodeList }))
  return data ?? ''
}

/** Asks before somebody or a number leaves these households, with what that touches. */
export async function agreesToDelete(what: string, communityId: number | string, custCodes: string[]): Promise<boolean> {
  const text = await textOnActivities(communityId, custCodes)
  const content = `当前删除${what}${text || '是否确认提交？'}`
  return (await ask({ title: '删除确认', content, confirmText: '确认', danger: true })) === 'confirm'
}
