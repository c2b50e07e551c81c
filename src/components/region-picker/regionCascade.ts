import { ref, shallowRef } from 'vue'
import { listCities, listProvinces, listRegions, listStreets, listVillages, type RegionId } from '@/common/api/region'

export interface RegionEntry {
  id: RegionId
  label: string
}

/** Lists the regions below one; a column of the picker. */
export type RegionLevel = (parent: RegionId) => Promise<RegionEntry[]>

export const levelsOf = {
  area: [
    async () => (await listProvinces()).data.provList.map(({ provId, provName }) => ({ id: provId, label: provName })),
    async (province) => (await listCities(province)).data.cityList.map(({ cityId, cityName }) => ({ id: cityId, label: cityName })),
    async (city) => (await listRegions(city)).data.regionList.map(({ regionId, regionName }) => ({ id: regionId, label: regionName })),
  ],
  street: [
    async (region) => (await listStreets(region)).data.streetList.map(({ streetId, streetName }) => ({ id: streetId, label: streetName })),
    async (street) => (await listVillages(street)).data.villageList.map(({ villageId, villageName }) => ({ id: villageId, label: villageName })),
  ],
} satisfies Record<string, RegionLevel[]>

/** Columns of which each lists what lies below the choice in the one before. */
export function createRegionCascade(levels: RegionLevel[]) {
  const columns = shallowRef<RegionEntry[][]>(levels.map(() => []))
  /** The ids under the cursor; one left over from a column that has changed counts for nothing. */
  const chosen = ref<RegionId[]>([])
  let question = 0

  /** Fills a column and those after it, which are empty until then; `start` names the ids chosen at first. */
  async function fill(column: number, parent: RegionId, start: RegionId[] = []): Promise<void> {
    const own = ++question
    columns.value = columns.value.map((entries, position) => (position < column ? entries : []))
    for (let level = column; level < levels.length; level++) {
      // The toast has said why there are none.
      const entries = await levels[level]!(parent).catch(() => [])
      if (own !== question) return
      columns.value = columns.value.map((others, position) => (position === level ? entries : others))
      const first = entries.find(({ id }) => id === start[level]) ?? entries[0]
      if (!first) return
      chosen.value[level] = first.id
      parent = first.id
    }
  }

  /** Another entry stands in a column. */
  async function move(column: number, id: RegionId): Promise<void> {
    chosen.value[column] = id
    if (column + 1 < levels.length) await fill(column + 1, id)
  }

  /** The choice in every column; undefined while one has nothing to choose. */
  function choice(ids: readonly unknown[] = chosen.value): RegionEntry[] | undefined {
    const entries = columns.value.map((column, position) => column.find(({ id }) => id === ids[position]))
    return entries.every((entry) => entry !== undefined) ? entries : undefined
  }

  return { columns, chosen, fill, move, choice }
}
