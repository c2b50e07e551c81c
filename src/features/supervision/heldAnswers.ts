import { findJob } from '@/common/upload/photoJob'
import type { Doubt } from '@/mixins/saving/attempts'
import { copy, same } from '@/mixins/saving/copy'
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

/** Where the server has a photo, or will. */
function addressOf({ url }: Attachment): string {
  const uploaded = findJob(url)?.result
  return typeof uploaded === 'object' ? uploaded.url : url
}

/** Several people add photos to one field. Any other answer is one person's. */
function photoFields(dimensions: FormDimension[]) {
  const lists: Record<string, (photo: Attachment) => string> = {}
  for (const { fields } of dimensions) for (const { id, type } of fields) if (type === 'upload') lists[id] = ({ url }) => url
  const photosIn = (values: FormValues, id: string) => (values[id] ?? []) as Attachment[]

  return {
    lists: lists as MergeRules<FormValues>,
    /** Photos by their address alone: a form has more to tell of them than the server. */
    bare(values: FormValues): FormValues {
      const addresses = { ...values }
      for (const id of Object.keys(lists)) if (values[id]) addresses[id] = photosIn(values, id).map((photo) => ({ url: addressOf(photo) }))
      return addresses
    },
    /** Takes such values over, with all that is known of their photos. */
    fill(values: FormValues, addresses: FormValues, loaded: FormValues = {}): void {
      const known = { ...values }
      Object.assign(values, addresses)
      for (const id of Object.keys(lists))
        values[id] = photosIn(addresses, id).map(({ url }) =>
          [...photosIn(known, id), ...photosIn(loaded, id)].find((photo) => addressOf(photo) === url)!,
        )
    },
  }
}

/** What the server holds of a form: it tells what this user has changed, and what others have. */
export function createHeldAnswers() {
  let photos = photoFields([])
  let own = createOwnWork<FormValues>({})
  let switches: FilledForm['switches'] = {}
  /** Dimensions that were sent from here. */
  const sent = new Set<string>()

  return {
    begin(dimensions: FormDimension[]): void {
      photos = photoFields(dimensions)
      own = createOwnWork(photos.bare(valuesOf(dimensions)), photos)
      switches = {}
      sent.clear()
    },

    /** Brings what has been stored since into what is sent, and into `form`. */
    async renew(stored: () => Promise<FormValues | undefined>, form: FormValues, sent: FormValues, attempt: Doubt): Promise<void> {
      let loaded: FormValues | undefined
      const load = async () => (loaded = await stored()) && photos.bare(loaded)
      const toSend = photos.bare(sent)
      await own.renew<FormValues>(load, (now) => {
        const shown = photos.bare(form)
        own.take(shown, now as FormValues)
        photos.fill(form, shown, loaded)
      })(toSend, attempt)
      photos.fill(sent, toSend, loaded)
    },

    /** To be called once the server has it: what was hidden is empty there, whatever the form still holds. */
    noteSent({ dimensionCode, fields }: FormDimension, form: FilledForm): void {
      sent.add(dimensionCode)
      for (const field of fields) {
        const value = form.values[field.id]!
        const went = isLogicVisible(form.visibility.visibleItemMap, field.id) || isFieldEmptyValue(field, value)
        own.saved(photos.bare({ [field.id]: went ? value : emptied(value) }))
        switches[field.id] = copy(form.switches[field.id])
      }
    },

    /** Whether the server would hold something else after a dimension is sent. An answer elsewhere may have hidden what was sent, or shown it again. */
    differs({ dimensionCode, fields }: FormDimension, form: FilledForm): boolean {
      const values = photos.bare(form.values)
      const isHeld = (field: SupervisionFormField) =>
        isLogicVisible(form.visibility.visibleItemMap, field.id)
          ? !own.isTouched(values, field.id) && same(form.switches[field.id], switches[field.id])
          : !sent.has(dimensionCode) || isFieldEmptyValue(field, own.inStep[field.id])
      return !fields.every(isHeld)
    },
  }
}
