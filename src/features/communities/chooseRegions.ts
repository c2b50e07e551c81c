import type { RegionId } from '@/common/api/region'
import { openPopup } from '@/runtime'
import type { RegionCascade, RegionEntry } from './regionCascade'

/**
 * One entry of each column; undefined when none was chosen. The cascade opens at the region `at`, given by its entries from
 * the first column on, or else where it was the last time. `parent`: the region that the first column belongs to.
 */
export function chooseRegions(title: string, cascade: RegionCascade, at: RegionEntry[] = [], parent?: RegionId) {
  void cascade.openAt(at, parent)
  return openPopup(() => import('./region-picker.vue'), { title, cascade }, undefined)
}
