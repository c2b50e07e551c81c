import { ref } from 'vue'
import { getElectorHouseDetail, type VoterHouse } from '@/common/api/pollElectors'
import { offlineUpdateOwnerChangedInfo, ownerUpdateBaseInfo, voterBaseInfo } from '@/features/canvass/houseHandOvers'
import { countsInstead, hasVoted } from '@/features/canvass/countsInstead'
import { useQuietLoad } from '@/mixins/loading/useQuietLoad'
import { navigateTo, lookAt, useOnTop, withBusy } from '@/runtime'

/** The house at whose door the operator stands, and the way to correct the data of its owner. */
export function useVisitedHouse(subjectCode: string) {
  // Without one, opened by its address alone, the page shows nothing of it.
  const house = ref((voterBaseInfo.read() ?? {}) as VoterHouse)

  const isOnTop = useOnTop()

  const learn = (news: Partial<VoterHouse>) => void (house.value = { ...house.value, ...news })

  /** What was corrected holds, although the server still has the old data. */
  let corrected: Partial<VoterHouse> = {}
  function fetchHouse() {
    const { houseCode, custCode } = house.value
    return getElectorHouseDetail({ subjectCode, houseCode, custCode })
  }
  const loadHouse = useQuietLoad(fetchHouse, (detail) => learn({ ...detail, ...corrected }))
  offlineUpdateOwnerChangedInfo.onAnswer((changed) => {
    corrected = changed
    learn(corrected)
    voterBaseInfo.put(house.value)
    void loadHouse()
  })

  /**
   * Which vote of the house counts, if it has voted before: this one or not. It may have voted while the page was open, and
   * a visit under way goes by that also where the page has closed.
   */
  async function askForBasis(): Promise<boolean> {
    const now = (await withBusy('', () => lookAt(fetchHouse))).seen?.data
    if (isOnTop()) {
      learn({ ...now, ...corrected })
      // For the ballot, which may open next.
      voterBaseInfo.put(house.value)
    }
    return hasVoted((now ?? house.value).joinStatus) && countsInstead()
  }

  function changeOwner() {
    ownerUpdateBaseInfo.put(house.value)
    offlineUpdateOwnerChangedInfo.ask()
    return navigateTo('/pages/workspace/vote/offline/owner/update', { type: 'offlineUpdate' })
  }

  return { house, changeOwner, askForBasis }
}
