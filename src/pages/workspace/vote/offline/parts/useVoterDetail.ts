import { fetchAppConfigTexts } from '@/common/api/app'
import { getElectorHouseDetail, type HouseOfElector, type VoterHouse } from '@/common/api/pollElectors'
import { voterBaseInfo } from '@/features/canvass/houseHandOvers'
import { startVisit } from '@/features/canvass/startVisit'
import { useFreshData } from '@/mixins/useFreshData'
import { useLoadAndOpen } from '@/mixins/useLoadAndOpen'
import { navigateTo, toast, withBusy } from '@/runtime'

const visitReminder = '2001'

async function reminderFor({ specialTagList }: Partial<VoterHouse>): Promise<string> {
  if (!specialTagList?.length) return ''
  const { data } = await fetchAppConfigTexts({ codes: [visitReminder] })
  return data?.[0]?.context ?? ''
}

/**
 * What the server knows of a house, loaded whenever the page shows, and the visit that begins from there: the detail
 * decides whether there may be one and what to mind. `houseNow` is the record that the visit form works on.
 */
export function useVoterDetail(query: HouseOfElector, take: (detail: VoterHouse) => void, houseNow: () => VoterHouse | undefined) {
  let detail: ReturnType<typeof getElectorHouseDetail>
  let reminder: Promise<string>

  const { load } = useFreshData(() => {
    detail = getElectorHouseDetail(query)
    reminder = detail.then(({ data }) => reminderFor(data ?? {})).catch(() => '')
    return detail
  }, (known) => known && take(known))

  async function loaded() {
    const { data } = await detail.catch(() => load().then(() => detail))
    return { ...data, reminder: await reminder }
  }

  const visit = useLoadAndOpen(
    () => withBusy('', loaded),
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

  return { visit }
}
