import { reactive } from 'vue'
import { endAllBusy, navigateBack, onBackPress, openPopup } from '@/runtime'

/**
 * Asks the user before a changed form closes. `save` returns whether the question may close. Call the returned function after each
 * successful save: it closes a question that is still open, because the page may show another part of the form by now.
 */
export function useExitQuestion(isChanged: () => boolean, save: () => Promise<boolean>): () => void {
  const question = reactive({ save: saveAgain, isChanged, isOver: false })
  function saveAgain() {
    question.isOver = false
    return save()
  }
  onBackPress(() => {
    if (!isChanged()) return
    // The overlay of a request that hangs would cover the question.
    endAllBusy()
    question.isOver = false
    void openPopup(() => import('./exit-question.vue'), question, false).then((leaves) => (leaves ? navigateBack() : undefined))
    return true
  })
  return () => void (question.isOver = true)
}
