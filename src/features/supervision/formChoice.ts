import type { SupervisionFormEntry } from '@/common/api/supervision'
import { readFormEntry } from './sentRecords'
import { recordsIn } from './storedText'

export type FormChoice = ReturnType<typeof readFormEntry>

/** Returns the forms that have a code. Only these can be chosen. */
export const formChoices = (forms: SupervisionFormEntry[] | null | undefined): FormChoice[] =>
  recordsIn(forms)
    .map(readFormEntry)
    .filter(({ code }) => code)
