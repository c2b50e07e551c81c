import type { DimensionFormData } from '@/common/api/supervision'
import type { FilledForm } from '@/features/supervision/formValues'
import type { SupervisionForm } from '@/features/supervision/useSupervisionForm'

/** A report with the values of its form. */
export interface FilledReport {
  filled: FilledForm
  day: string
}

/** A report as it is sent. */
export interface WrittenReport {
  day: string
  dimensionResultList: DimensionFormData[]
}

export const written =
  (form: SupervisionForm) =>
  async ({ filled, day }: FilledReport): Promise<WrittenReport> => ({ day, dimensionResultList: await form.wholeFormData(filled) })
