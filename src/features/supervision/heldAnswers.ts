import { copy, same } from '@/mixins/copy'
import type { MergeRules } from '@/mixins/mergeLoaded'
import { createOwnWork } from '@/mixins/ownWork'
import { isLogicVisible } from './formLogic'
import type { Attachment, FieldValue, FormDimension, FormValues, SupervisionFormField } from './formModel'
import { type FilledForm, isFieldEmptyValue } from './formValues'

const emptied = (value: FieldValue | undefined): FieldValue => (Array.isArray(value) ? [] : typeof value === 'number' ? 0 : '')

export function valuesOf(dimensions: FormDimension[]): FormValues {
  const values: FormValues = {}
  for (const { fields } of dimensions) for (const { id, value } of fields) values[id] = copy(value)
  return values
}

/** Several people add photos to one field. Any other answer is one person's. */
function photoLists(dimensions: FormDimension[]): MergeRules<FormValues> {
  const lists: Record<string, unknown> = {}
  for (const { fields } of dimensions) for (const { id, type } of fields) if (type === 'upload') lists[id] = ({ url }: Attachment) => url
  return lists as MergeRules<FormValues>
}

/** What the server holds of a form: it tells what this user has changed, and what others have. */
export function createHeldAnswers() {
  let own = createOwnWork<FormValues>({})
  let switches: FilledForm['switches'] = {}
  /** Dimensions that were sent from here. */
  const sent = new Set<string>()

  return {
    begin(dimensions: FormDimension[]): void {
      own = createOwnWork(valuesOf(dimensions), { lists: photoLists(dimensions) })
      switches = {}
      sent.clear()
    },

    /** What is sent, with what has been stored since; `form` takes that in, too. */
    renew: (stored: () => Promise<FormValues | undefined>, form: FormValues) =>
      own.renew<FormValues>(stored, (loaded) => own.take(form, loaded as FormValues)),

    /** To be called once the server has it: what was hidden is empty there, whatever the form still holds. */
    noteSent({ dimensionCode, fields }: FormDimension, form: FilledForm): void {
      sent.add(dimensionCode)
      for (const field of fields) {
        const value = form.values[field.id]!
        const went = isLogicVisible(form.visibility.visibleItemMap, field.id) || isFieldEmptyValue(field, value)
        own.saved({ [field.id]: went ? value : emptied(value) })
        switches[field.id] = copy(form.switches[field.id])
      }
    },

    /** Whether the server would hold something else after a dimension is sent. An answer elsewhere may have hidden what was sent, or shown it again. */
    differs({ dimensionCode, fields }: FormDimension, form: FilledForm): boolean {
      const isHeld = (field: SupervisionFormField) =>
        isLogicVisible(form.visibility.visibleItemMap, field.id)
          ? !own.isTouched(form.values, field.id) && same(form.switches[field.id], switches[field.id])
          : !sent.has(dimensionCode) || isFieldEmptyValue(field, own.inStep[field.id])
      return !fields.every(isHeld)
    },
  }
}
