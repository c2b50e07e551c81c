import { ref } from 'vue'
import { getElectorHouseDetail, type VoterHouse } from '@/common/api/pollElectors'
import { alike } from '@/common/utils/copy'
import { offlineUpdateOwnerChangedInfo, ownerUpdateBaseInfo, voterBaseInfo } from '@/features/canvass/houseHandOvers'
import { countsInstead, hasVoted } from '@/features/canvass/countsInstead'
import { useQuietLoad } from '@/mixins/loading/useQuietLoad'
import { navigateTo, lookAt, useOnTop, withBusy } from '@/runtime'

/** The house that the canvasser is visiting, with a way to correct the owner's data. */
export function useVisitedHouse(subjectCode: string) {
  // Empty if the page was opened by its address, without a house.
  const house = ref((voterBaseInfo.read() ?? {}) as VoterHouse)

  const isOnTop = useOnTop()

  const learn = (news: Partial<VoterHouse>) => void (house.value = { ...house.value, ...news })

  /** Fields that the canvasser has corrected. They replace the server's data, which doesn't contain the correction yet. */
  let corrected: Partial<VoterHouse> = {}
  function fetchHouse() {
    const { houseCode, custCode } = house.value
    return getElectorHouseDetail({ subjectCode, houseCode, custCode })
  }
  const loadHouse = useQuietLoad(fetchHouse, (detail) => learn({ ...detail, ...corrected }))
  offlineUpdateOwnerChangedInfo.onAnswer((changed) => {
    // Ignores a change at another house: its response may have arrived late.
    if (!alike(changed.custCode, house.value.custCode)) return
    corrected = changed
    learn(corrected)
    voterBaseInfo.put(house.value)
    void loadHouse()
  })

  /**
   * If the house has voted before, asks whether the new vote counts instead. Loads the house first, since it may have voted while the
   * page was open. Also asks a user who has left the page, because the visit is still being saved. `onlyHere`: asks only on the page.
   */
  async function askForBasis(onlyHere = false): Promise<boolean> {
    const now = (await withBusy('', () => lookAt(fetchHouse))).seen?.data
    if (isOnTop()) {
      learn({ ...now, ...corrected })
      // Passes the house on to the ballot page, which may open next.
      voterBaseInfo.put(house.value)
    } else if (onlyHere) return false
    return hasVoted((now ?? house.value).joinStatus) && countsInstead()
  }

  function changeOwner() {
    ownerUpdateBaseInfo.put(house.value)
    offlineUpdateOwnerChangedInfo.ask()
    return navigateTo('/pages/workspace/vote/offline/owner/update', { type: 'offlineUpdate' })
  }

  return { house, changeOwner, askForBasis }
}
