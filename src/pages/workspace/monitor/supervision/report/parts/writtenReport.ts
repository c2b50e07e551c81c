import type { DimensionFormData } from '@/common/api/supervision'
import type { FilledForm } from '@/features/supervision/formValues'
import type { SupervisionForm } from '@/features/supervision/useSupervisionForm'

/** A report as its form is sent. */
export interface FilledReport {
  filled: FilledForm
  /** That it is about. */
  day: string
}

/** The same as the server takes it. */
export interface WrittenReport {
  day: string
  dimensionResultList: DimensionFormData[]
}

export const written =
  (form: SupervisionForm) =>
  async ({ filled, day }: FilledReport): Promise<WrittenReport> => ({ day, dimensionResultList: await form.wholeFormData(filled) })
