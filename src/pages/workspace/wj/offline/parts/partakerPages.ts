import { listOfflinePartakerHouses, type PartakerHouse, type PartakerHouseQuery } from '@/common/api/partakerHouses'
import { pagesOf } from '@/components/paged-list/pagesOf'
import { doorPartaker } from '@/features/canvass/partakerHouse'

const load = pagesOf<PartakerHouse, PartakerHouseQuery>(listOfflinePartakerHouses)

/** Loads the households of a questionnaire, for the list and for the cards. */
export async function partakerPages(...question: Parameters<typeof load>) {
  const { rows, ...page } = await load(...question)
  return { ...page, rows: rows && rows.map(doorPartaker) }
}
