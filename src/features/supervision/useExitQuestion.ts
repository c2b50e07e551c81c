import { reactive } from 'vue'
import { endAllBusy, navigateBack, onBackPress, openPopup } from '@/runtime'

/**
 * Nobody leaves a changed form by mistake. `save` answers whether the question may close. What this gives is to be called after each save
 * of the page: the question that was asked meanwhile closes, since what lies below it is another form by now.
 */
export function useExitQuestion(isChanged: () => boolean, save: () => Promise<boolean>): () => void {
  const question = reactive({ save: saveAgain, isChanged, isOver: false })
  function saveAgain() {
    question.isOver = false
    return save()
  }
  onBackPress(() => {
    if (!isChanged()) return
    // A submit that hangs would lie over the question.
    endAllBusy()
    question.isOver = false
    void openPopup(() => import('./exit-question.vue'), question, false).then((leaves) => (leaves ? navigateBack() : undefined))
    return true
  })
  return () => void (question.isOver = true)
}
