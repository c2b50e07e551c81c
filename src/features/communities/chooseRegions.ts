import { openPopup } from '@/runtime'
import type { RegionCascade } from './regionCascade'

/** One entry of each column; undefined when none was chosen. The cascade stays where it was for the next time. */
export function chooseRegions(title: string, cascade: RegionCascade) {
  void cascade.retry()
  return openPopup(() => import('./region-picker.vue'), { title, cascade }, undefined)
}
