import { handOver } from '@/runtime'

const handed = handOver<{ form: string; household: unknown }>('partakerBaseInfo')

/**
 * The household at whose door the canvasser stands, for the pages that work on it; what they change they put back for the
 * page below. Surveys and the older questionnaires each know it in a form of their own, and neither reads the other's.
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
