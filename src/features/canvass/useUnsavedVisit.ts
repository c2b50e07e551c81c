import { ref } from 'vue'
import { alike } from '@/common/utils/copy'
import { useBackQuestion } from '@/mixins/saving/useBackQuestion'
import { endWaysBackHere } from '@/runtime'
import { onHandedIn } from './handInAtTheDoor'
import { votedWithCode } from './visitOutcomes'

interface VisitForm {
  visitResult: number
  joinCode: string
  /** This vote counts, even if the house has voted before. */
  basisFlag?: boolean
}

/** Asks before the user goes back from a visit form with an unsaved remark, photos or return visit. */
export const useVisitQuestion = (isEntered: () => boolean) => useBackQuestion(isEntered, '拜访记录尚未更新，确定返回？')

/**
 * For a visit form from which a ballot or a survey is filled in. Once the server has accepted the ballot, the app closes the form,
 * too. If the user has entered something in the form, the form stays open instead, with the result and the new code filled in. The app
 * asks before the back key or the arrow drops entries. `isEntered` tells whether the form has entries besides the result and the code.
 */
export function useUnsavedVisit(form: VisitForm, { household, isEntered }: { household: () => string; isEntered: () => boolean }) {
  const isUnsaved = ref(false)
  const codeAtFirst = form.joinCode
  endWaysBackHere(() => isUnsaved.value)
  onHandedIn(({ code, joinCode }) => {
    if (!alike(code, household()) || !(isEntered() || form.joinCode.trim() !== codeAtFirst)) return
    isUnsaved.value = true
    form.visitResult = votedWithCode
    if (joinCode) form.joinCode = joinCode
    // The voter has just decided which vote counts.
    if (form.basisFlag) form.basisFlag = false
  })

  /** Number of saves that are under way or have succeeded. */
  let saves = 0
  useVisitQuestion(() => !saves && (isUnsaved.value || isEntered()))

  return {
    /** `true` if the form has to say that the visit isn't saved yet. */
    isUnsaved,
    /**
     * Runs `save`, which returns whether the visit was saved. Meanwhile and after a success, the user can go back without a question.
     */
    async trackSave(save: () => Promise<boolean>): Promise<void> {
      saves++
      if (!(await save())) saves--
    },
  }
}
