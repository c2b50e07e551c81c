import { findJob } from '@/common/upload/photoJob'
import type { Doubt } from '@/mixins/saving/attempts'
import { copy, same } from '@/mixins/saving/copy'
import type { KnownParts } from '@/mixins/saving/known'
import type { MergeRules } from '@/mixins/saving/mergeLoaded'
import { createOwnWork } from '@/mixins/saving/ownWork'
import { isLogicVisible } from './formLogic'
import type { Attachment, FieldValue, FormDimension, FormValues, SupervisionFormField } from './formModel'
import { type FilledForm, isFieldEmptyValue } from './formValues'

const emptied = (value: FieldValue | undefined): FieldValue => (Array.isArray(value) ? [] : typeof value === 'number' ? 0 : '')

export function valuesOf(dimensions: FormDimension[]): FormValues {
  const values: FormValues = {}
  for (const { fields } of dimensions) for (const { id, value } of fields) values[id] = copy(value)
  return values
}

/** A photo by the address where the server has it, or will. */
function addressOf({ url }: Attachment): Attachment {
  const uploaded = findJob(url)?.result
  return { url: typeof uploaded === 'object' ? uploaded.url : url }
}

/** The same rule for all fields with photos. */
function forPhotos<Rule>(dimensions: FormDimension[], rule: Rule): Record<string, Rule> {
  const rules: Record<string, Rule> = {}
  for (const { fields } of dimensions) for (const { id, type } of fields) if (type === 'upload') rules[id] = rule
  return rules
}

/** What the server holds of a form: it tells what this user has changed, and what others have. */
export function createHeldAnswers() {
  let own = createOwnWork<FormValues>({})
  let switches: FilledForm['switches'] = {}
  /** Dimensions that were sent from here. */
  const sent = new Set<string>()

  return {
    begin(dimensions: FormDimension[]): void {
      own = createOwnWork(valuesOf(dimensions), {
        // Several people add photos to one field. Any other answer is one person's.
        lists: forPhotos(dimensions, ({ url }: Attachment) => url) as MergeRules<FormValues>,
        known: forPhotos(dimensions, addressOf) as KnownParts<FormValues>,
      })
      switches = {}
      sent.clear()
    },

    wasSent: () => sent.size > 0,

    /** Brings what has been stored since into what is sent, and into `form`. */
    async renew(stored: () => Promise<FormValues | undefined>, form: FormValues, sent: FormValues, attempt: Doubt): Promise<void> {
      await own.renew<FormValues>(stored, (now) => own.take(form, now as FormValues))(sent, attempt)
    },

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
