import type { RegionId } from '@/common/api/region'
import { openPopup } from '@/runtime'
import type { RegionCascade } from './regionCascade'

/**
 * One entry of each column; undefined when none was chosen. The cascade opens at the region `at`, given by its ids from the
 * first column on, or else where it was the last time.
 */
export function chooseRegions(title: string, cascade: RegionCascade, at: RegionId[] = []) {
  void cascade.openAt(at)
  return openPopup(() => import('./region-picker.vue'), { title, cascade }, undefined)
}
