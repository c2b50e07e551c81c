import { ask } from '@/runtime'
import type { FilledForm } from './formValues'
import type { SupervisionForm } from './useSupervisionForm'

/** Asks the user before findings are sent as in order, though nobody has touched their switches. */
export function useFindingsQuestion({ findingsTakenBack }: SupervisionForm) {
  let isTurnedBack = false

  /** Returns false if the user declines. `codes`: dimensions that are sent; undefined: the whole form. */
  async function mayTakeBack(filled: FilledForm, codes?: string[]): Promise<boolean> {
    const findings = findingsTakenBack(filled, codes)
    isTurnedBack = findings.length > 0 && (await ask(`${findings.join('、')}将记为正常`)) !== 'confirm'
    return !isTurnedBack
  }

  /**
   * Wraps `save` for `useExitQuestion`: also returns true if the user doesn't want findings sent as in order. The exit question then
   * closes, and the form shows again.
   */
  async function saveOrReturn(save: () => Promise<boolean>): Promise<boolean> {
    isTurnedBack = false
    return (await save()) || isTurnedBack
  }

  return { mayTakeBack, saveOrReturn }
}
