import { type EvalHousePoint, listUnitHouses } from '@/common/api/evalPlaces'
import { alike } from '@/common/utils/copy'
import { countHouseResults, countWaitingResults, listHouseResults, readHouses, type Unit } from '@/features/inspection/houseRecords'
import { readHere } from '../../parts/readHere'

/**
 * "default": houses from the server. "offline": houses stored on this phone. "upload": houses from the server, and all other houses
 * with results that wait for an upload.
 */
export type HousesMode = 'default' | 'offline' | 'upload'

export interface ListedHouse extends EvalHousePoint {
  /** Number of records that wait on this phone. In offline mode only records of the chosen top item count. */
  localDataCount?: number
}

const withCounts = (houses: EvalHousePoint[], counts: Record<string, number>): ListedHouse[] =>
  houses.map((house) => ({ ...house, localDataCount: counts[house.code] ?? 0 }))

/**
 * Returns houses that the server no longer lists, so that the user can still reach their waiting results. Their names come from the
 * records.
 */
async function housesGone({ assignCode }: Unit, codes: string[]): Promise<EvalHousePoint[]> {
  const rows = codes.length ? await listHouseResults({ assignCode, pointCode: codes }) : []
  return codes.map((code) => {
    const pointFullName = rows.find(({ pointCode, data }) => pointCode === code && data.length)?.data[0].pointFullName || code
    return { code, pointFullName, pointName: pointFullName.split('/').pop()!, finish: 0, total: 0 }
  })
}

export const housesOfUnit: Record<HousesMode, (unit: Unit) => Promise<ListedHouse[]>> = {
  default: async ({ unitCode }) => (await listUnitHouses(unitCode)).data ?? [],

  async offline(unit) {
    const houses = await readHere(readHouses(unit))
    return withCounts(houses, houses.length ? await countHouseResults(unit) : {})
  },

  async upload(unit) {
    const houses = (await listUnitHouses(unit.unitCode)).data ?? []
    const counts = await countWaitingResults(unit)
    const gone = Object.keys(counts).filter((code) => counts[code] && !houses.some((house) => alike(house.code, code)))
    return withCounts([...houses, ...(await housesGone(unit, gone))], counts)
  },
}
