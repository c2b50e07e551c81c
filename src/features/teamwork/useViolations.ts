import { reactive } from 'vue'
import { openPopup } from '@/runtime'
import { type ViolationMemory, violationTabs } from './violationTabs'

/**
 * Opens the sheet in which violations are registered for the cars of a schedule, and cancelled: where the user last was, or at a
 * tab. `reload` brings the page up to date after each of them.
 */
export function useViolations(reload: () => unknown) {
  const memory = reactive<ViolationMemory>({ tab: violationTabs.uses })
  let isOpen = false

  return async (scheduleCode: string, tab = memory.tab): Promise<void> => {
    // It may be there without being seen.
    if (isOpen) return
    isOpen = true
    memory.tab = tab
    await openPopup(() => import('./illegally-popup.vue'), { scheduleCode, memory, reload }, undefined)
    isOpen = false
  }
}
