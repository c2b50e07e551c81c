import { getElectorHouseDetail, type HouseOfElector, type VoterHouse } from '@/common/api/pollElectors'
import { voterBaseInfo } from '@/features/canvass/houseHandOvers'
import { startVisit } from '@/features/canvass/startVisit'
import { useHouseDetail } from '@/features/canvass/useHouseDetail'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { navigateTo, toast } from '@/runtime'

/**
 * Loads the details of a house and starts a visit to it. The details decide whether a visit is allowed, and whether the canvasser sees
 * a reminder first. `houseNow` returns the record for the visit form.
 */
export function useVoterDetail(query: HouseOfElector, take: (detail: VoterHouse) => void, houseNow: () => VoterHouse | undefined) {
  const { state, ensureDetail, reminder } = useHouseDetail({
    fetchDetail: () => getElectorHouseDetail(query),
    take,
    isSpecial: ({ specialTagList }) => !!specialTagList?.length,
  })

  const visit = useLoadAndOpen(
    async () => ({ ...(await ensureDetail()), reminder: await reminder() }),
    ({ rightsStatus, rightsStatusTxt, reminder }) => {
      if (rightsStatus && rightsStatus !== 1) return void toast(`该选民票权被${rightsStatusTxt}，无法拜访`)
      return startVisit({
        reminder,
        open: (openVideo) => {
          voterBaseInfo.put(houseNow())
          return navigateTo('/pages/workspace/vote/offline/visit/update', { subjectCode: query.subjectCode, openVideo })
        },
      })
    },
  )

  return { state, visit }
}
