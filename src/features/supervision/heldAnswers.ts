import { copy, same } from '@/mixins/copy'
import { mergeLoaded } from '@/mixins/mergeLoaded'
import { isLogicVisible } from './formLogic'
import type { FieldValue, FormDimension, FormValues, SupervisionFormField } from './formModel'
import { type FilledForm, isFieldEmptyValue } from './formValues'

const emptied = (value: FieldValue | undefined): FieldValue => (Array.isArray(value) ? [] : typeof value === 'number' ? 0 : '')

export function valuesOf(dimensions: FormDimension[]): FormValues {
  const values: FormValues = {}
  for (const { fields } of dimensions) for (const { id, value } of fields) values[id] = copy(value)
  return values
}

/** What the server holds of a form: it tells what this user has changed, and what others have. */
export function createHeldAnswers() {
  let values: FormValues = {}
  let switches: FilledForm['switches'] = {}
  /** Dimensions that were sent from here. */
  const sent = new Set<string>()

  return {
    begin(dimensions: FormDimension[]): void {
      values = valuesOf(dimensions)
      switches = {}
      sent.clear()
    },

    /** Puts what has been stored since into forms, where their user hasn't touched it. */
    merge(loaded: FormValues, forms: FormValues[]): void {
      const before = values
      for (const form of forms) {
        values = copy(before)
        mergeLoaded(form, values, loaded)
      }
    },

    /** To be called once the server has it: what was hidden is empty there, whatever the form still holds. */
    noteSent({ dimensionCode, fields }: FormDimension, form: FilledForm): void {
      sent.add(dimensionCode)
      for (const field of fields) {
        const value = form.values[field.id]!
        const went = isLogicVisible(form.visibility.visibleItemMap, field.id) || isFieldEmptyValue(field, value)
        values[field.id] = copy(went ? value : emptied(value))
        switches[field.id] = copy(form.switches[field.id])
      }
    },

    /** Whether the server would hold something else after a dimension is sent. An answer elsewhere may have hidden what was sent, or shown it again. */
    differs({ dimensionCode, fields }: FormDimension, form: FilledForm): boolean {
      const isHeld = (field: SupervisionFormField) =>
        isLogicVisible(form.visibility.visibleItemMap, field.id)
          ? same(form.values[field.id], values[field.id]) && same(form.switches[field.id], switches[field.id])
          : !sent.has(dimensionCode) || isFieldEmptyValue(field, values[field.id])
      return !fields.every(isHeld)
    },
  }
}
