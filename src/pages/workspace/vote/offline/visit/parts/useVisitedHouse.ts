import { ref } from 'vue'
import { getElectorHouseDetail, type VoterHouse } from '@/common/api/pollElectors'
import { offlineUpdateOwnerChangedInfo, ownerUpdateBaseInfo, voterBaseInfo } from '@/features/canvass/houseHandOvers'
import { countsInstead, hasVoted } from '@/features/canvass/countsInstead'
import { useQuietLoad } from '@/mixins/useQuietLoad'
import { navigateTo, quietly, withBusy } from '@/runtime'

/** The house at whose door the operator stands, and the way to correct the data of its owner. */
export function useVisitedHouse(subjectCode: string) {
  // Without one, opened by its address alone, the page shows nothing of it.
  const house = ref((voterBaseInfo.read() ?? {}) as VoterHouse)

  function learn(news: Partial<VoterHouse>) {
    house.value = { ...house.value, ...news }
    voterBaseInfo.put(house.value)
  }

  /** What was corrected holds, although the server still has the old data. */
  let corrected: Partial<VoterHouse> = {}
  const loadHouse = useQuietLoad(
    () => {
      const { houseCode, custCode } = house.value
      return getElectorHouseDetail({ subjectCode, houseCode, custCode })
    },
    (detail) => learn({ ...detail, ...corrected }),
  )
  offlineUpdateOwnerChangedInfo.onAnswer((changed) => {
    corrected = changed
    learn(corrected)
    void loadHouse()
  })

  /** Which vote of the house counts, if it has voted before: this one or not. It may have voted while the page was open. */
  async function askForBasis(): Promise<boolean> {
    await withBusy('', () => quietly(loadHouse))
    return hasVoted(house.value.joinStatus) && countsInstead()
  }

  function changeOwner() {
    ownerUpdateBaseInfo.put(house.value)
    offlineUpdateOwnerChangedInfo.ask()
    return navigateTo('/pages/workspace/vote/offline/owner/update', { type: 'offlineUpdate' })
  }

  return { house, changeOwner, askForBasis }
}
