import { ref } from 'vue'
import { alike } from '@/mixins/saving/copy'
import { endWaysBackHere } from '@/runtime'
import { onHandedIn } from './handInAtTheDoor'
import { votedWithCode } from './visitOutcomes'

interface VisitForm {
  visitResult: number
  joinCode: string
  /** This vote counts in place of an earlier one. */
  basisFlag?: boolean
}

/**
 * For the form of a visit from which a ballot or a survey is filled in. Once that is accepted, the app leads past the form, unless
 * the user has entered something there: then the app leads back to the form, which holds the result and the new code by then.
 * Gives whether the form has to say that the visit isn't saved yet. `isEntered` needn't look at result and code.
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
  return isUnsaved
}
