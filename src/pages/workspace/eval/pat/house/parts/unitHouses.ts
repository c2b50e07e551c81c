import { type EvalHousePoint, listUnitHouses } from '@/common/api/evalPlaces'
import { countHouseResults, countWaitingResults, listHouseResults, readHouses, type Unit } from '@/features/inspection/houseRecords'
import { alike } from '@/mixins/saving/copy'
import { readHere } from './readHere'

/** "default": as the server has them; "offline": as this phone knows them; "upload": with all that waits. */
export type HousesMode = 'default' | 'offline' | 'upload'

export interface ListedHouse extends EvalHousePoint {
  /** How many records wait on this phone. */
  localDataCount?: number
}

const withCounts = (houses: EvalHousePoint[], counts: Record<string, number>): ListedHouse[] =>
  houses.map((house) => ({ ...house, localDataCount: counts[house.code] ?? 0 }))

/** What waits for a house that the server no longer lists must be within reach; its records know its name. */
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
