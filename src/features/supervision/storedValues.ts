import dayjs from 'dayjs'
import { readAttachments } from './attachments'
import { formatDatetime } from './dateTimes'
import type { DetailRow, FieldValue, SupervisionFormField } from './formModel'
import type { FormProfile } from './formProfiles'
import { extractOptionValue, optionValues } from './optionValues'
import { isRecord, listOf, type Members, settingOf, splitTexts, textOf, tryParseJsonString } from './storedText'

// Converts stored values to the values of a form's fields.

/** Returns the initial value of a new field. */
function blankValue(field: SupervisionFormField, profile: FormProfile): FieldValue {
  if (field.type === 'detail') return completeRows(field, [], profile)
  if (field.type === 'datetime' && profile.datesStartNow)
    return formatDatetime(dayjs().format('YYYY-MM-DD HH:mm:ss'), field.optionsConfig, profile)
  if (field.type === 'upload' || field.multiple) return []
  return field.type === 'rate' ? 0 : ''
}

/** Converts a stored value to the value of a field. undefined and null: nothing is stored, and the field gets its initial value. */
export function toFieldValue(field: SupervisionFormField, stored: unknown, profile: FormProfile): FieldValue {
  if (stored === undefined || stored === null) return blankValue(field, profile)
  const parsed = tryParseJsonString(stored, profile.jsonStarts)
  if (field.type === 'detail') return parseDetailRows(field, parsed, profile)
  if (field.type === 'upload') return readAttachments(parsed, profile)
  if (field.type === 'rate') return Number(parsed) || 0
  if (field.type === 'select') {
    const chosen = readChoice(parsed, field.multiple, profile)
    return field.multiple ? chosen.slice(0, profile.limitsStrictly ? field.maxChoose : undefined) : (chosen[0] ?? '')
  }
  const text = plainText(stored, parsed)
  return field.type === 'datetime' || field.rawType === 'number' ? text.trim() : text
}

/** Returns the stored choices; for a single choice at most one. */
export function readChoice(stored: unknown, multiple: boolean, { optionValueIn, choosesFirst }: FormProfile): string[] {
  if (multiple) return Array.isArray(stored) ? optionValues(stored, optionValueIn) : isRecord(stored) ? [] : splitTexts(textOf(stored))
  const values = Array.isArray(stored) ? optionValues(stored, optionValueIn) : [extractOptionValue(stored, optionValueIn)]
  return [choosesFirst ? (values[0] ?? '') : values.join(',')].filter(Boolean)
}

/** Returns a stored text. A remark that happens to read like a record, such as {"a":1}, stays as it was written. */
export function plainText(stored: unknown, parsed: unknown): string {
  const isText = Array.isArray(parsed) ? !parsed.some((part) => typeof part === 'object') : typeof parsed !== 'object'
  return isText ? textOf(parsed) : typeof stored === 'string' ? stored : ''
}

// --- Tables

export const minRowsOf = ({ optionsConfig }: SupervisionFormField) => Math.max(1, settingOf(optionsConfig.minRows) ?? 1)

const cellsUnder = ['formItemDataList', 'formItemResults', 'formItemResultList', 'children']
const codesIn = ['tmpFormItemCode', 'formItemCode', 'formItemId', 'formCode', 'code', 'itemCode']

export function createDetailRow({ id, children }: SupervisionFormField, profile: FormProfile): DetailRow {
  const row: DetailRow = { _uuid: `${id}_${Date.now()}_${Math.random().toString(16).slice(2)}` }
  for (const column of children) row[column.id] = blankValue(column, profile)
  return row
}

/** Adds blank rows to a table until it has as many rows as its form requires. */
function completeRows(field: SupervisionFormField, rows: DetailRow[], profile: FormProfile): DetailRow[] {
  const missing = Math.max(0, minRowsOf(field) - rows.length)
  return missing ? [...rows, ...Array.from({ length: missing }, () => createDetailRow(field, profile))] : rows
}

/**
 * Reads the rows of a table. A stored row is a list of cells that name their columns, a record that contains this list, or a record
 * with a member for each column.
 */
function parseDetailRows(field: SupervisionFormField, stored: unknown, profile: FormProfile): DetailRow[] {
  const entries = Array.isArray(stored) ? stored : isRecord(stored) ? [stored] : []
  const columnOf = (code: unknown) =>
    field.children.find(({ id }) => id === textOf(code)) ??
    field.children.find(({ optionsConfig }) => textOf(optionsConfig.key) && textOf(optionsConfig.key) === textOf(code))

  const rows = entries
    .filter((entry) => typeof entry === 'object' && entry !== null)
    .map((entry: unknown[] | Members) => {
      const row = createDetailRow(field, profile)
      const fill = (code: unknown, value: unknown) => {
        const column = columnOf(code)
        if (column) row[column.id] = toFieldValue(column, value ?? '', profile)
      }
      const cells = Array.isArray(entry) ? entry : cellsUnder.map((name) => entry[name]).find(Array.isArray)
      if (cells) cells.filter(isRecord).forEach((cell) => fill(codesOfStored(cell).find(columnOf), storedIn(cell)))
      else Object.keys(entry).forEach((code) => fill(code, (entry as Members)[code]))
      return row
    })
  return completeRows(field, rows, profile)
}

/** Returns all codes by which a stored value names its item. */
export const codesOfStored = (stored: Members): string[] =>
  [...codesIn.map((name) => stored[name]), isRecord(stored.options) ? stored.options.key : undefined].map(textOf).filter(Boolean)

export const storedIn = (stored: Members) =>
  stored.fieldValueParsed ?? stored.fieldValue ?? ('value' in stored ? stored.value : stored.fieldValueDisplay)

/**
 * Tells whether the server has returned a value for an item. A member that is present but undefined was null on the server, and counts
 * as an empty value, unless the item has the rows of a table in `children`.
 */
export const tellsValue = (stored: Members) =>
  storedIn(stored) !== undefined ||
  (!listOf(stored.children).length && ['fieldValueParsed', 'fieldValue', 'value'].some((name) => name in stored))
