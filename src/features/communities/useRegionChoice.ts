import { computed } from 'vue'
import type { RegionId } from '@/common/api/region'
import { chooseRegions } from './chooseRegions'
import { createRegionCascade, isSameEntry, levelsOf, type RegionCascade, type RegionEntry } from './regionCascade'

interface RegionChoice {
  title: string
  /** Regions in the form, from the first column on. The wheels open there. */
  present: () => RegionEntry[]
  /** Receives the chosen regions, if they differ from the present ones. */
  take: (entries: RegionEntry[]) => void
}

const namesOf = (entries: RegionEntry[]) => entries.map(({ label }) => label).join('/')

/** Lets the user choose where a record lies: first the district, then a street of this district and the neighbourhood. */
export function useRegionChoice({ area, street }: { area: RegionChoice; street: RegionChoice }) {
  const areas = createRegionCascade(levelsOf.area)
  const streets = createRegionCascade(levelsOf.street)
  void areas.fill(0, 0)

  async function choose({ title, present, take }: RegionChoice, cascade: RegionCascade, parent?: RegionId) {
    const entries = await chooseRegions(title, cascade, present(), parent)
    if (entries?.some((entry, level) => !isSameEntry(entry, present()[level]))) take(entries)
  }

  async function chooseArea() {
    await choose(area, areas)
    const region = area.present()[2]
    // Loads the streets of the district ahead, in case the user chooses one next.
    if (region) void streets.openAt(street.present(), region.id)
  }

  return {
    areaName: computed(() => namesOf(area.present())),
    streetName: computed(() => namesOf(street.present())),
    chooseArea,
    chooseStreet: () => choose(street, streets, area.present()[2]?.id),
  }
}

type Stored = [id: RegionId | null | undefined, name: string | null | undefined]

/** Returns the regions of a record as entries. The list ends before the first region that the record lacks. */
export function entriesOf(regions: Stored[]): RegionEntry[] {
  const end = regions.findIndex(([id]) => !id)
  return regions.slice(0, end < 0 ? regions.length : end).map(([id, name]) => ({ id: id!, label: name ?? '' }))
}

export const areaFields = ([province, city, region]: RegionEntry[]) => ({
  provId: province!.id,
  provName: province!.label,
  cityId: city!.id,
  cityName: city!.label,
  regionId: region!.id,
  regionName: region!.label,
})

export const areaEntries = ({ provId, provName, cityId, cityName, regionId, regionName }: Partial<ReturnType<typeof areaFields>>) =>
  entriesOf([
    [provId, provName],
    [cityId, cityName],
    [regionId, regionName],
  ])
