import { fetchAppConfigTexts } from '@/common/api/app'
import { useFreshData } from '@/mixins/loading/useFreshData'

const visitReminder = '2001'

async function fetchReminder(): Promise<string> {
  const { data } = await fetchAppConfigTexts({ codes: [visitReminder] })
  return data?.[0]?.context ?? ''
}

interface HouseQuestion<Detail> {
  fetchDetail: () => Promise<{ data: Detail }>
  take: (detail: NonNullable<Detail>) => void
  /** Whoever rings there is to be reminded of what to mind. */
  isSpecial: (detail: NonNullable<Detail>) => boolean
}

/**
 * What the server knows of a house, loaded whenever the page shows. For a tap that needs it, `known` waits for the answer on
 * its way, and asks again after a failed one; then `reminder` gives what to mind at this door, if that can be had.
 */
export function useHouseDetail<Detail>({ fetchDetail, take, isSpecial }: HouseQuestion<Detail>) {
  let detail: Promise<{ data: Detail }>
  let reminder: Promise<string>

  const { state, load } = useFreshData(
    () => {
      detail = fetchDetail()
      reminder = detail.then(({ data }) => (data && isSpecial(data) ? fetchReminder() : '')).catch(() => '')
      return detail
    },
    (known) => known && take(known),
  )

  return {
    state,
    load,
    known: async () => (await detail.catch(() => load().then(() => detail))).data,
    reminder: () => reminder,
  }
}
