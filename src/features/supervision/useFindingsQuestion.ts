import { ask } from '@/runtime'
import type { FilledForm } from './formValues'
import type { SupervisionForm } from './useSupervisionForm'

/** Asks the user before findings are sent as in order, though nobody has touched their switches. */
export function useFindingsQuestion({ findingsTakenBack }: SupervisionForm) {
  let isTurnedBack = false

  /** Returns `false` if the user declines. `codes`: the dimensions to send, if not the whole form is sent. */
  async function mayTakeBack(filled: FilledForm, codes?: string[]): Promise<boolean> {
    const findings = findingsTakenBack(filled, codes)
    isTurnedBack = findings.length > 0 && (await ask(`${findings.join('、')}将记为正常`)) !== 'confirm'
    return !isTurnedBack
  }

  /** Saves for the question of `useExitQuestion`, which also closes if the user declines: the user then returns to the form. */
  async function saveOrReturn(save: () => Promise<boolean>): Promise<boolean> {
    isTurnedBack = false
    return (await save()) || isTurnedBack
  }

  return { mayTakeBack, saveOrReturn }
}
