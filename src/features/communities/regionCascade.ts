import { ref, shallowRef } from 'vue'
import { listCities, listProvinces, listRegions, listStreets, listVillages, type RegionId } from '@/common/api/region'

export interface RegionEntry {
  id: RegionId
  label: string
}

/** Lists the regions below a region, for one column of the picker. */
type RegionLevel = (parent: RegionId) => Promise<RegionEntry[]>

export const levelsOf = {
  area: [
    async () => (await listProvinces()).data.provList.map(({ provId, provName }) => ({ id: provId, label: provName })),
    async (province) => (await listCities(province)).data.cityList.map(({ cityId, cityName }) => ({ id: cityId, label: cityName })),
    async (city) => (await listRegions(city)).data.regionList.map(({ regionId, regionName }) => ({ id: regionId, label: regionName })),
  ],
  street: [
    async (region) => (await listStreets(region)).data.streetList.map(({ streetId, streetName }) => ({ id: streetId, label: streetName })),
    async (street) =>
      (await listVillages(street)).data.villageList.map(({ villageId, villageName }) => ({ id: villageId, label: villageName })),
  ],
} satisfies Record<string, RegionLevel[]>

export const isSameEntry = (one: RegionEntry | undefined, other: RegionEntry | undefined) => String(one?.id) === String(other?.id)

/**
 * Creates the columns of the region picker. Each column lists the parts of the region chosen in the column before, such as the cities
 * of a province. With `mayEndEarly`, the choice may end at a region for which the server lists no parts.
 */
export function createRegionCascade(levels: RegionLevel[], { mayEndEarly = false } = {}) {
  const columns = shallowRef<RegionEntry[][]>(levels.map(() => []))
  /** Id of the chosen entry in each column. An id that its column no longer lists doesn't count. */
  const chosen = ref<RegionId[]>([])
  /** `true` while the first column loads: there is nothing to choose from yet. */
  const isLoading = ref(false)
  let question = 0
  /** Region whose parts the first column lists. */
  let root: RegionId = 0
  /** Load that has failed, for `retry` to repeat: the column, its parent region and the wanted entries. */
  let missing: [column: number, parent: RegionId, wanted?: RegionEntry[]] | undefined
  /**
   * With `mayEndEarly`: number of columns that need a choice. A column for which the server has sent an empty list needs none, nor do
   * the columns after it.
   */
  let depth = levels.length

  /**
   * Loads the regions below `parent` into a column, then fills the columns after it. Each column chooses its `wanted` entry, or else
   * its first. A wanted region that the server no longer lists is added. A column is empty until its response arrives.
   */
  async function fill(column: number, parent: RegionId, wanted: RegionEntry[] = []): Promise<void> {
    const own = ++question
    isLoading.value = column === 0
    if (column === 0) root = parent
    missing = undefined
    depth = levels.length
    columns.value = columns.value.map((entries, position) => (position < column ? entries : []))
    for (let level = column; level < levels.length; level++) {
      const listed = await levels[level](parent).catch(() => undefined)
      if (own !== question) return
      isLoading.value = false
      const at = wanted[level]
      const known = at && listed?.find((entry) => isSameEntry(entry, at))
      const entries = at && listed && !known ? [at, ...listed] : listed
      if (!entries) missing = [level, parent, wanted]
      else if (!entries.length) depth = level
      if (!entries?.length) return
      columns.value = columns.value.map((others, position) => (position === level ? entries : others))
      parent = chosen.value[level] = (known ?? entries[0]).id
    }
  }

  /** Loads the column that failed to load. */
  const retry = async () => missing && fill(...missing)

  /** Chooses another entry in a column, and loads the columns after it. */
  async function move(column: number, id: RegionId): Promise<void> {
    chosen.value[column] = id
    if (column + 1 < levels.length) await fill(column + 1, id)
  }

  /**
   * Opens the columns at a region, given by its entries from the first column on. `parent`: the region whose parts the first column
   * lists.
   */
  const openAt = async (entries: RegionEntry[], parent = root) =>
    String(parent) !== String(root) || entries.some(({ id }, level) => String(id) !== String(chosen.value[level]))
      ? fill(0, parent, entries)
      : retry()

  /**
   * Returns the chosen entry of each column. Returns undefined if a column has none, unless `mayEndEarly` lets the choice end before
   * this column.
   */
  function choice(ids: readonly unknown[] = chosen.value): RegionEntry[] | undefined {
    const counted = mayEndEarly ? columns.value.slice(0, depth) : columns.value
    const entries = counted.map((column, position) => column.find(({ id }) => id === ids[position]))
    return entries.every((entry) => entry !== undefined) ? entries : undefined
  }

  return { columns, chosen, isLoading, fill, openAt, retry, move, choice }
}

export type RegionCascade = ReturnType<typeof createRegionCascade>
