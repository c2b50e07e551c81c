import { ask } from '@/runtime'
import type { FilledForm } from './formValues'
import type { SupervisionForm } from './useSupervisionForm'

/** Asks the user before findings are sent as normal. A finding is sent as normal if its switch is still off. */
export function useFindingsQuestion({ findingsTakenBack }: SupervisionForm) {
  let isTurnedBack = false

  /**
   * Returns whether the form may be sent: it has no such findings, or the user agrees. `codes`: the dimensions to send; undefined:
   * all.
   */
  async function mayTakeBack(filled: FilledForm, codes?: string[]): Promise<boolean> {
    const findings = findingsTakenBack(filled, codes)
    isTurnedBack = findings.length > 0 && (await ask(`${findings.join('、')}将记为正常`)) !== 'confirm'
    return !isTurnedBack
  }

  /**
   * Wraps `save` for `useExitQuestion`. If the user doesn't want the findings recorded as normal, nothing is saved. This function
   * still returns true, so that the exit question closes and the user is back in the form.
   */
  async function saveOrReturn(save: () => Promise<boolean>): Promise<boolean> {
    isTurnedBack = false
    return (await save()) || isTurnedBack
  }

  return { mayTakeBack, saveOrReturn }
}
