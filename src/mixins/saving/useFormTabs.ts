import { computed, ref } from 'vue'
import { $showFunc } from '@/common/apps/rights'
import { ask } from '@/runtime'
import { usePageLock } from './usePageLock'

interface OpenForm {
  /**
   * Right to save: the code of the app or menu, and the code of the function. If the function is hidden from the user, the user isn't
   * asked to save.
   */
  right?: [code: string, funcCode: string]
  isChanged: () => boolean | undefined
  /** Resolves to whether the changes were saved. */
  save: () => Promise<boolean> | undefined
}

/**
 * Returns a function that tells whether the form may close while its page stays open. If the form has unsaved changes, the user first
 * saves or drops them. During a save the form stays open.
 */
export function useFormClosing({ right, isChanged, save }: OpenForm) {
  const lock = usePageLock()
  let isAsking = false

  async function askToSave(): Promise<boolean> {
    if (!isChanged() || (right && !$showFunc(...right))) return true
    const answer = await ask({
      content: '当前页的修改还未保存，是否保存？',
      confirmText: '保存',
      cancelText: '不保存',
      closeOnClickOutside: true,
    })
    return answer === 'confirm' ? Boolean(await save()) : answer === 'cancel'
  }

  return async function mayClose(): Promise<boolean> {
    if (isAsking || lock.isSaving) return false
    isAsking = true
    return askToSave().finally(() => (isAsking = false))
  }
}

/**
 * Returns the position of the open tab, for a page that draws only this tab and has one save button for all tabs. If the open tab has
 * unsaved changes, the user first saves or drops them. Until then the position stays as it is.
 */
export function useFormTabs(openTab: OpenForm) {
  const lock = usePageLock()
  const position = ref(0)
  const mayClose = useFormClosing(openTab)

  async function open(tab: number): Promise<void> {
    if (tab === position.value || !(await mayClose())) return
    position.value = tab
    // The next tab doesn't show the saved record: its buttons needn't wait until the record has loaded again.
    if (lock.isStale) lock.free()
  }

  return computed({ get: () => position.value, set: (tab) => void open(tab) })
}
