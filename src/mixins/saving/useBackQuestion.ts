import { nextTick } from 'vue'
import { useUploadsOfPage } from '@/common/upload/formPhotos'
import { onBackPress, tapBackArrow, useLeaveQuestion } from '@/runtime'
import { usePageLock } from './usePageLock'

/** True while a page closes after "直接退出", so that no other form of the page asks again. */
let isAgreed = false

/**
 * Asks the user before the back key or the arrow drops entries that aren't stored. `isChanged` tells whether there are any: presets
 * don't count. A photo that is uploading always counts. Nothing is asked while a change of this page is under way, or has just closed
 * the page. After "直接退出" the page goes back in its own way (`onBackPress`).
 */
export function useBackQuestion(isChanged: () => boolean, content = '您还未保存是否直接退出？'): void {
  const lock = usePageLock()
  const isUploading = useUploadsOfPage()
  const ask = useLeaveQuestion()

  async function askUser(): Promise<void> {
    if ((await ask({ content, confirmText: '直接退出', danger: true })) !== 'confirm') return
    // The dialog has to be gone, since the arrow would close the dialog instead of the page.
    await nextTick()
    isAgreed = true
    tapBackArrow()
    isAgreed = false
  }

  onBackPress(() => {
    if (isAgreed || lock.isSaving || !(isChanged() || isUploading())) return
    void askUser()
    return true
  })
}
