import { endAllBusy, navigateBack, onBackPress, openPopup } from '@/runtime'

/** Nobody leaves a changed form by mistake. `save` answers whether it was saved. */
export function useExitQuestion(isChanged: () => boolean, save: () => Promise<boolean>): void {
  onBackPress(() => {
    if (!isChanged()) return
    // A submit that hangs would lie over the question.
    endAllBusy()
    void openPopup(() => import('./exit-question.vue'), { save }, false).then((leaves) => (leaves ? navigateBack() : undefined))
    return true
  })
}
