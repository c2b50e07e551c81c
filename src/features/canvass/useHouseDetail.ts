import { fetchAppConfigTexts } from '@/common/api/app'
import { startLoad } from '@/mixins/loading/startLoad'
import { useFreshData } from '@/mixins/loading/useFreshData'
import { useReads } from '@/runtime'

const visitReminder = '2001'

async function fetchReminder(): Promise<string> {
  const { data } = await fetchAppConfigTexts({ codes: [visitReminder] })
  return data?.[0]?.context ?? ''
}

interface HouseQuestion<Detail> {
  fetchDetail: () => Promise<{ data: Detail }>
  take: (detail: NonNullable<Detail>) => void
  /** Returns whether the canvasser needs a reminder at this door. */
  isSpecial: (detail: NonNullable<Detail>) => boolean
}

/**
 * Loads the details of a house whenever the page shows. For a tap that needs them, `ensureDetail` waits for the response, and loads
 * again if the load hangs or fails. `reminder` then returns the reminder for this door; empty if there is none, or if it can't be
 * loaded.
 */
export function useHouseDetail<Detail>({ fetchDetail, take, isSpecial }: HouseQuestion<Detail>) {
  let detail: ReturnType<typeof startLoad<{ data: Detail }>>
  let reminder: Promise<string>
  const read = useReads()
  const askForReminder = () => read(() => startLoad(fetchReminder)).hurry()

  const { state, load } = useFreshData(
    () => {
      detail = startLoad(fetchDetail)
      reminder = detail.response.then(({ data }) => (data && isSpecial(data) ? askForReminder() : '')).catch(() => '')
      return detail.response
    },
    (known) => known && take(known),
  )

  return {
    state,
    load,
    async ensureDetail() {
      const again = () => {
        void load()
        return detail.hurry()
      }
      return (await detail.hurry().catch(again)).data
    },
    reminder: () => reminder,
  }
}
