import type { SupervisionFormEntry } from '@/common/api/supervision'
import { readFormEntry } from './sentRecords'
import { recordsIn } from './storedText'

export type FormChoice = ReturnType<typeof readFormEntry>

/** The forms of a list that can be chosen. */
export const formChoices = (forms: SupervisionFormEntry[] | null | undefined): FormChoice[] =>
  recordsIn(forms)
    .map(readFormEntry)
    .filter(({ code }) => code)
