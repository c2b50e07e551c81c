import type { RegionId } from '@/common/api/region'
import { openPopup } from '@/runtime'
import type { RegionCascade, RegionEntry } from './regionCascade'

/**
 * Lets the user choose a region, column by column. Returns the chosen entries; undefined if the user chooses none. The wheels begin
 * at the entries `at`. Without `at`, the wheels stay where the user last left them, unless `parent` has changed. `parent`: the region
 * whose parts the first column lists.
 */
export function chooseRegions(title: string, cascade: RegionCascade, at: RegionEntry[] = [], parent?: RegionId) {
  void cascade.openAt(at, parent)
  return openPopup(() => import('./region-picker.vue'), { title, cascade }, undefined)
}
