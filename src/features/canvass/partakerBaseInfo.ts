import { handOver } from '@/runtime'

const handed = handOver<{ form: string; household: unknown }>('partakerBaseInfo')

/**
 * Hands the household at whose door the canvasser stands to the pages that work on it. With `amend`, a page stores its changes for the
 * pages below. Surveys and older questionnaires each store the household in a form of their own, and neither reads the other's.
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
