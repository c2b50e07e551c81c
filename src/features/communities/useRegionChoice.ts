import { ref } from 'vue'
import { chooseRegions } from './chooseRegions'
import { createRegionCascade, levelsOf, type RegionEntry } from './regionCascade'

interface RegionChoice {
  title: string
  take: (entries: RegionEntry[]) => void
}

const namesOf = (entries: RegionEntry[]) => entries.map(({ label }) => label).join('/')

/** Where something lies: its district, and then a street with its neighbourhood. Another district has other streets. */
export function useRegionChoice({ area, street }: { area: RegionChoice; street: RegionChoice }) {
  const areaName = ref('')
  const streetName = ref('')
  const areas = createRegionCascade(levelsOf.area)
  const streets = createRegionCascade(levelsOf.street)
  void areas.fill(0, 0)

  async function chooseArea() {
    const entries = await chooseRegions(area.title, areas)
    if (!entries) return
    area.take(entries)
    void streets.fill(0, entries[2]!.id)
    areaName.value = namesOf(entries)
    streetName.value = ''
  }

  async function chooseStreet() {
    const entries = await chooseRegions(street.title, streets)
    if (!entries) return
    street.take(entries)
    streetName.value = namesOf(entries)
  }

  return { areaName, streetName, chooseArea, chooseStreet }
}

export const areaFields = ([province, city, region]: RegionEntry[]) => ({
  provId: province!.id,
  provName: province!.label,
  cityId: city!.id,
  cityName: city!.label,
  regionId: region!.id,
  regionName: region!.label,
})
