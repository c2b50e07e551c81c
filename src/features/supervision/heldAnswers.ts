import { findJob } from '@/common/upload/photoJob'
import { copy, same } from '@/common/utils/copy'
import type { Pending } from '@/mixins/saving/attempts'
import type { MergeRules } from '@/mixins/saving/mergeLoaded'
import { createOwnWork } from '@/mixins/saving/ownWork'
import type { StoredParts } from '@/mixins/saving/storedParts'
import { isLogicVisible } from './formLogic'
import type { Attachment, DetailRow, FieldValue, FormDimension, FormValues, SupervisionFormField } from './formModel'
import type { FormProfile } from './formProfiles'
import { type FilledForm, isFieldEmptyValue } from './formValues'
import { flatten, listOf } from './storedText'
import { createDetailRow, minRowsOf } from './storedValues'

const emptied = (value: FieldValue | undefined): FieldValue => (Array.isArray(value) ? [] : typeof value === 'number' ? 0 : '')

export function valuesOf(dimensions: FormDimension[]): FormValues {
  const values: FormValues = {}
  for (const { fields } of dimensions) for (const { id, value } of fields) values[id] = copy(value)
  return values
}

/** Reduces a photo to its address: the address on the server if the photo has been uploaded, or else on this phone. */
function addressOf({ url }: Attachment): Attachment {
  const uploaded = findJob(url)?.result
  return { url: typeof uploaded === 'object' ? uploaded.url : url }
}

/** Returns the cells of a row as the server will have them, without the id of the row. */
const cellsOf =
  ({ children }: SupervisionFormField) =>
  (row: DetailRow): DetailRow => {
    const cells: DetailRow = { _uuid: '' }
    for (const { id, type } of children) {
      const value = row[id]
      cells[id] = type === 'upload' ? (value as Attachment[]).map(addressOf) : typeof value === 'string' ? value.trim() : value
    }
    return cells
  }

/**
 * Returns a rule for each field that several users fill together: photos, files and tables. Any other value is the work of one user.
 */
function forShared<Rule>(dimensions: FormDimension[], ruleOf: (field: SupervisionFormField) => Rule): Record<string, Rule> {
  const rules: Record<string, Rule> = {}
  for (const { fields } of dimensions)
    for (const field of fields) if (field.type === 'upload' || field.type === 'detail') rules[field.id] = ruleOf(field)
  return rules
}

/** Remembers the values that the server holds for a form, to tell the edits of this user from the edits of colleagues. */
export function createHeldAnswers(profile: FormProfile) {
  let own = createOwnWork<FormValues>({})
  let switches: FilledForm['switches'] = {}
  /** Codes of the dimensions that were sent from this page. */
  const sent = new Set<string>()
  let tables: SupervisionFormField[] = []

  /** Tells whether a row is blank. Some tables begin a row with the present time: such a row is blank, too. */
  function isBlank(table: SupervisionFormField, row: DetailRow): boolean {
    const cells = cellsOf(table)
    return isFieldEmptyValue(table, [row]) || same(cells(row), cells(createDetailRow(table, profile)))
  }

  /**
   * Drops blank rows that a merge has added, unless the table would then have too few rows. A table that is empty on the server comes
   * with blank rows, which are useless beside the rows that the form had `before`.
   */
  function dropBlankNews(form: FormValues, before: FormValues): void {
    for (const table of tables) {
      const [merged, own] = [form, before].map((values) => listOf<DetailRow>(values[table.id])) as [DetailRow[], DetailRow[]]
      const rows = merged.filter((row) => own.some(({ _uuid }) => _uuid === row._uuid) || !isBlank(table, row))
      if (rows.length >= minRowsOf(table)) form[table.id] = rows
    }
  }

  return {
    begin(dimensions: FormDimension[]): void {
      own = createOwnWork(valuesOf(dimensions), {
        mergeRules: forShared(dimensions, () => (entry: unknown) => entry) as MergeRules<FormValues>,
        storedParts: forShared(dimensions, (field) => (field.type === 'upload' ? addressOf : cellsOf(field))) as StoredParts<FormValues>,
      })
      tables = flatten(dimensions.map(({ fields }) => fields)).filter(({ type }) => type === 'detail')
      switches = {}
      sent.clear()
    },

    /** Tells whether this page has sent the dimension. Without a code: whether it has sent any dimension. */
    wasSent: (dimensionCode?: string) => (dimensionCode === undefined ? sent.size > 0 : sent.has(dimensionCode)),

    /** Merges the server's present values, which `stored` loads, into the values to send (`sent`) and into `form`. */
    async renew(stored: () => Promise<FormValues | undefined>, form: FormValues, sent: FormValues, attempt: Pending): Promise<void> {
      const typed = { ...sent }
      function take(now: Partial<FormValues>) {
        const before = { ...form }
        own.take(form, now as FormValues)
        dropBlankNews(form, before)
      }
      await own.renew<FormValues>(stored, take)(sent, attempt)
      dropBlankNews(sent, typed)
    },

    /** Notes that the server has stored a dimension. Hidden fields are now empty on the server, whatever the form still holds. */
    noteSent({ dimensionCode, fields }: FormDimension, form: FilledForm): void {
      sent.add(dimensionCode)
      for (const field of fields) {
        const value = form.values[field.id]
        const went = isLogicVisible(form.visibility.visibleItemMap, field.id) || isFieldEmptyValue(field, value)
        own.saved({ [field.id]: went ? value : emptied(value) })
        switches[field.id] = copy(form.switches[field.id])
      }
    },

    /**
     * Tells whether a dimension has changes of this user that must still be sent. A value that was sent and has been hidden since is
     * such a change, too: the server must empty it.
     */
    differs({ dimensionCode, fields }: FormDimension, form: FilledForm): boolean {
      const isHeld = (field: SupervisionFormField) =>
        isLogicVisible(form.visibility.visibleItemMap, field.id)
          ? !own.isTouched(form.values, field.id) && same(form.switches[field.id], switches[field.id])
          : !sent.has(dimensionCode) || isFieldEmptyValue(field, own.base[field.id])
      return !fields.every(isHeld)
    },
  }
}
