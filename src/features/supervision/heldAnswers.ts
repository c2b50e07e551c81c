import { findJob } from '@/common/upload/photoJob'
import type { Doubt } from '@/mixins/saving/attempts'
import { copy, same } from '@/mixins/saving/copy'
import type { KnownParts } from '@/mixins/saving/known'
import type { MergeRules } from '@/mixins/saving/mergeLoaded'
import { createOwnWork } from '@/mixins/saving/ownWork'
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

/** A photo by the address where the server has it, or will. */
function addressOf({ url }: Attachment): Attachment {
  const uploaded = findJob(url)?.result
  return { url: typeof uploaded === 'object' ? uploaded.url : url }
}

/** A row by its cells, as the server has them, or will. */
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

/** Several people add photos to one field, and rows to one table. Any other answer is one person's. */
function forShared<Rule>(dimensions: FormDimension[], ruleOf: (field: SupervisionFormField) => Rule): Record<string, Rule> {
  const rules: Record<string, Rule> = {}
  for (const { fields } of dimensions)
    for (const field of fields) if (field.type === 'upload' || field.type === 'detail') rules[field.id] = ruleOf(field)
  return rules
}

/** What the server holds of a form: it tells what this user has changed, and what others have. */
export function createHeldAnswers(profile: FormProfile) {
  let own = createOwnWork<FormValues>({})
  let switches: FilledForm['switches'] = {}
  /** Dimensions that were sent from here. */
  const sent = new Set<string>()
  let tables: SupervisionFormField[] = []

  /** Nothing was entered in it; some tables begin a row with the present time. */
  function isBlank(table: SupervisionFormField, row: DetailRow): boolean {
    const cells = cellsOf(table)
    return isFieldEmptyValue(table, [row]) || same(cells(row), cells(createDetailRow(table, profile)))
  }

  /** A table that is empty on the server comes with blank rows, which nobody needs beside those that were there `before`. */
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
        lists: forShared(dimensions, () => (entry: unknown) => entry) as MergeRules<FormValues>,
        known: forShared(dimensions, (field) => (field.type === 'upload' ? addressOf : cellsOf(field))) as KnownParts<FormValues>,
      })
      tables = flatten(dimensions.map(({ fields }) => fields)).filter(({ type }) => type === 'detail')
      switches = {}
      sent.clear()
    },

    wasSent: () => sent.size > 0,

    /** Brings what has been stored since into what is sent, and into `form`. */
    async renew(stored: () => Promise<FormValues | undefined>, form: FormValues, sent: FormValues, attempt: Doubt): Promise<void> {
      const typed = { ...sent }
      function take(now: Partial<FormValues>) {
        const before = { ...form }
        own.take(form, now as FormValues)
        dropBlankNews(form, before)
      }
      await own.renew<FormValues>(stored, take)(sent, attempt)
      dropBlankNews(sent, typed)
    },

    /** To be called once the server has it: what was hidden is empty there, whatever the form still holds. */
    noteSent({ dimensionCode, fields }: FormDimension, form: FilledForm): void {
      sent.add(dimensionCode)
      for (const field of fields) {
        const value = form.values[field.id]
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
          : !sent.has(dimensionCode) || isFieldEmptyValue(field, own.base[field.id])
      return !fields.every(isHeld)
    },
  }
}
