import type { SupervisionFormEntry } from '@/common/api/supervision'
import { firstSet, isRecord, listOf, textOf } from './storedText'

export interface FormChoice {
  code: string
  title: string
}

/** The forms of a list that can be chosen. */
export const formChoices = (forms: SupervisionFormEntry[] | null | undefined): FormChoice[] => listOf<unknown>(forms).filter(isRecord)
  .map((form) => ({ code: textOf(firstSet(form, ['code', 'value', 'id'])), title: textOf(firstSet(form, ['title', 'label', 'name'])) }))
  .filter(({ code }) => code)
