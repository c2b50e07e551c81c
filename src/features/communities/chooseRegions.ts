import type { RegionId } from '@/common/api/region'
import { openPopup } from '@/runtime'
import type { RegionCascade, RegionEntry } from './regionCascade'

/**
 * Lets the user choose one entry of each column. Returns undefined if the user chooses none. The cascade opens at the region `at`,
 * given by its entries from the first column on, or else at the last choice. `parent`: the region to which the first column belongs.
 */
export function chooseRegions(title: string, cascade: RegionCascade, at: RegionEntry[] = [], parent?: RegionId) {
  void cascade.openAt(at, parent)
  return openPopup(() => import('./region-picker.vue'), { title, cascade }, undefined)
}
