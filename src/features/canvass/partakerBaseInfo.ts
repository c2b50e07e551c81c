import { handOver } from '@/runtime'

const handed = handOver<{ form: string; household: unknown }>('partakerBaseInfo')

/**
 * Passes a household on to the pages that the canvasser uses at its door. With `amend`, such a page stores its changes for the pages
 * below. Surveys and older questionnaires store different fields of a household, so neither reads a household that the other has
 * stored.
 */
export const partakerBaseInfo = <Household extends object>(form: 'survey' | 'questionnaire') => ({
  put: (household: Household) => handed.put({ form, household }),
  read(): Household | undefined {
    const last = handed.read()
    return last?.form === form ? (last.household as Household) : undefined
  },
  amend: (change: (household: Household) => Household) =>
    handed.amend((last) => (last?.form === form ? { form, household: change(last.household as Household) } : last)),
})
