import { reactive } from 'vue'
import { openPopup } from '@/runtime'
import { type ViolationMemory, violationTabs } from './violationTabs'

/**
 * Returns a function that opens the sheet in which the user registers and cancels violations for the cars of a schedule. The sheet
 * opens at `tab`, or else at the tab that was open last. `reload` updates the page after each change.
 */
export function useViolations(reload: () => unknown) {
  const memory = reactive<ViolationMemory>({ tab: violationTabs.uses })
  let isOpen = false

  return async (scheduleCode: string, tab = memory.tab): Promise<void> => {
    // The sheet may be open although nobody sees it: it hides during a question or while the camera is open.
    if (isOpen) return
    isOpen = true
    memory.tab = tab
    await openPopup(() => import('./illegally-popup.vue'), { scheduleCode, memory, reload }, undefined)
    isOpen = false
  }
}
