import { ref } from 'vue'
import { getElectorHouseDetail, type VoterHouse } from '@/common/api/pollElectors'
import { offlineUpdateOwnerChangedInfo, ownerUpdateBaseInfo, voterBaseInfo } from '@/features/canvass/houseHandOvers'
import { useQuietLoad } from '@/mixins/useQuietLoad'
import { navigateTo } from '@/runtime'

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
  const loadHouse = useQuietLoad(getElectorHouseDetail, (detail) => learn({ ...detail, ...corrected }))
  offlineUpdateOwnerChangedInfo.onAnswer((changed) => {
    corrected = changed
    learn(corrected)
    const { houseCode, custCode } = house.value
    void loadHouse({ subjectCode, houseCode, custCode })
  })

  function changeOwner() {
    ownerUpdateBaseInfo.put(house.value)
    offlineUpdateOwnerChangedInfo.ask()
    return navigateTo('/pages/workspace/vote/offline/owner/update', { type: 'offlineUpdate' })
  }

  return { house, changeOwner }
}
