import { inOrder } from './formFields'
import { fileAddresses } from './formLogic'
import { logicKindOf } from './formProfiles'
import { readStoredItem } from './sentRecords'
import { recordTags, resultTags, type StatusTag } from './statusTags'
import { firstSet, flatten, isRecord, listOf, type Members, recordsIn, splitTexts, textOf, tryParseJsonString } from './storedText'
import { plainText } from './storedValues'

// Converts the stored values of a form to read-only texts, pictures, files and tables.

export interface SavedFile {
  name: string
  /** Address of the file; empty: there is no file to open. */
  url: string
}

export interface SavedValue {
  /** Code of the item, by which rules name the item. */
  code: string
  /** Kind of the item, in small letters with hyphens. */
  kind: string
  title: string
  time: string
  tags: StatusTag[]
  text: string
  images?: string[]
  files?: SavedFile[]
  /** Rows of a table. */
  rows?: SavedValue[][]
}

/** Differences between the pages that show saved values. */
export interface SavedProfile {
  /** Returns the stored value, unchanged. */
  rawOf: (stored: Members) => unknown
  /**
   * Names of the members that may hold the code of the saved value itself. A value with neither this code nor the code of its form
   * item isn't shown.
   */
  codeIn: string[]
  titleOf: (stored: Members) => unknown
  tagsOf: (stored: Members) => StatusTag[]
  /** Shows the time also beside the name of a table. */
  timesTables: boolean
}

const isGiven = (value: unknown) => value !== undefined && value !== null
const isFilled = (value: unknown) => isGiven(value) && value !== ''
const firstOf = (stored: Members, names: string[], holds = isFilled) => names.map((name) => stored[name]).find(holds)
const optionsOf = ({ options }: Members): Members => (isRecord(options) ? options : {})

/** Profile for the present results of an asset or point. */
export const resultValues: SavedProfile = {
  rawOf: (stored) =>
    firstOf(stored, ['fieldValueParsed', 'fieldValue'], isGiven) ??
    firstOf(stored, ['fieldValueDisplay', 'valueParsed', 'valueDisplay', 'value', 'resultValue', 'result', 'answer', 'content']) ??
    '',
  codeIn: [],
  titleOf: ({ formItemTitle }) => formItemTitle,
  tagsOf: (stored) => resultTags(firstSet(stored, ['status', 'statusList', 'statusArray'])),
  timesTables: false,
}

/** Profile for the results of a single visit. */
export const recordValues: SavedProfile = {
  rawOf(stored) {
    const value = firstOf(stored, ['fieldValueParsed', 'fieldValue', 'value'], isGiven)
    return isFilled(value) ? value : (firstOf(stored, ['fieldValueDisplay', 'fieldValue', 'fieldValueParsed', 'value']) ?? '')
  },
  codeIn: ['resultCode'],
  titleOf: (stored) => firstSet(stored, ['formItemTitle', 'title', 'name']) || optionsOf(stored).title,
  tagsOf: (stored) =>
    recordTags(
      firstSet(stored, ['statusList', 'statusArray', 'status']),
      firstSet(stored, ['statusTextList', 'statusTextArray', 'statusText']),
    ),
  timesTables: true,
}

// --- Values as text

const toShownText = (value: unknown): string => {
  if (Array.isArray(value)) return value.map(textOf).filter(Boolean).join('、')
  return isRecord(value) ? JSON.stringify(value) : textOf(value)
}

function labelOf(options: unknown, value: unknown): string {
  const text = textOf(value)
  const option = listOf<Members>(options).find((entry) => isRecord(entry) && textOf(entry.value) === text)
  return (text && textOf(option?.label)) || text
}

const chosenIn = (value: unknown) => (Array.isArray(value) ? value.map(textOf).filter(Boolean) : splitTexts(textOf(value)))

function textByKind(kind: unknown, raw: unknown, { options, unit }: Members): string {
  const value = tryParseJsonString(raw)
  if (kind === 'radio') return labelOf(options, Array.isArray(value) ? value[0] : value)
  if (kind === 'checkbox')
    return chosenIn(value)
      .map((one) => labelOf(options, one))
      .join('、')
  if (kind === 'number') return [textOf(value), textOf(value) && textOf(unit)].filter(Boolean).join(' ')
  if (kind === 'detail') return listOf(value).length ? `共${listOf(value).length}条` : ''
  if (['datetime', 'textarea', 'input'].includes(String(kind))) return value ? plainText(raw, value) : ''
  return toShownText(value)
}

const savedFilesIn = (raw: unknown): SavedFile[] => {
  const value = tryParseJsonString(raw)
  return flatten(
    (Array.isArray(value) ? value : [value]).map((entry): SavedFile[] => {
      if (!entry || (typeof entry !== 'string' && !isRecord(entry))) return []
      const file = isRecord(entry) ? entry : { url: entry }
      const url = textOf(firstSet(file, fileAddresses))
      return [{ url, name: textOf(firstSet(file, ['title', 'name', 'fileName'])) || url.split('?')[0].split('/').pop() || '附件' }]
    }),
  )
}

// --- Tables

const cellsIn = ['children', 'formItemDataList', 'formItemResults', 'formItemList']
const columnsIn = ['children', 'formItemList', 'childrenList', 'detailChildren']
const codesOf = (cell: Members) =>
  [...['tmpFormItemCode', 'formItemCode', 'formItemId', 'code', 'itemCode', 'id'].map((name) => cell[name]), optionsOf(cell).key]
    .map(textOf)
    .filter(Boolean)

/** Returns the kind of a column as `textByKind` names it: "radio" for a "select" with one choice, "checkbox" for one with several. */
function kindOfColumn({ rawType, ...column }: Members, settings: Members): string {
  const kind = logicKindOf(textOf(rawType))
  const set = (name: string) => column[name] ?? optionsOf(column)[name] ?? settings[name]
  if (kind === 'select') return set('multiple') ? 'checkbox' : 'radio'
  if (kind === 'upload') return textOf(set('accept')).toLowerCase() === 'file' ? 'file' : 'image'
  return kind === 'text' ? 'input' : kind
}

/**
 * Returns a column with its title, kind and options under the names that cells use. A cell that lacks these members takes them from
 * its column.
 */
function describeColumn(column: Members): Members {
  const settings = isRecord(column.optionsConfig) ? column.optionsConfig : {}
  return {
    ...column,
    formItemTitle:
      column.formItemTitle || (!column.title && !column.name && (column.label || optionsOf(column).title || settings.title)) || undefined,
    formItemType: column.formItemType || column.type || kindOfColumn(column, settings),
    options: isRecord(column.options) ? column.options : { options: column.options, unit: column.unit, ...settings },
  }
}

function shownRowsIn(stored: Members, profile: SavedProfile): SavedValue[][] {
  const lists = flatten(columnsIn.map((name) => [stored[name], optionsOf(stored)[name]]))
  const columns = recordsIn(lists.find(Array.isArray)).map((column) => ({
    codes: [...codesOf(column), ...codesOf({ options: column.optionsConfig })],
    column,
  }))
  const { time } = readStoredItem(stored)

  function readCell(cell: Members): SavedValue {
    const codes = codesOf(cell)
    const found = codes.map((code) => columns.find((column) => column.codes.includes(code))).find(Boolean)
    const whole: Members = { ...(found && describeColumn(found.column)), ...cell }
    const value = toShownValue({ ...whole, options: Array.isArray(whole.options) ? { options: whole.options } : whole.options }, profile)
    return { ...value, time: value.time || time }
  }

  const { children } = stored
  const rows = Array.isArray(children) && Array.isArray(children[0]) ? children : [cellsIn.map((name) => stored[name]).find(Array.isArray)]
  return rows.map((cells) => recordsIn(cells).map(readCell)).filter((cells) => cells.length)
}

// --- Values

function toShownValue(stored: Members, profile: SavedProfile): SavedValue {
  /** `type` is compared as the server sent it, unlike `kind`. So a value of the type "IMAGE" is shown as text. */
  const { code, type, time } = readStoredItem(stored)
  const raw = profile.rawOf(stored)
  const value: SavedValue = {
    code,
    time,
    kind: logicKindOf(type),
    title: textOf(profile.titleOf(stored)) || '监理结果',
    tags: profile.tagsOf(stored),
    text: '',
  }
  if (type === 'image')
    return {
      ...value,
      images: savedFilesIn(raw)
        .map(({ url }) => url)
        .filter(Boolean),
    }
  if (type === 'file') return { ...value, files: savedFilesIn(raw) }
  if (type === 'detail')
    return { ...value, text: textByKind(type, raw, {}), rows: shownRowsIn(stored, profile), time: profile.timesTables ? time : '' }
  return { ...value, text: toShownText(stored.fieldValueDisplay).trim() || textByKind(type, raw, optionsOf(stored)) }
}

/** Returns the values in their order. Values without a code are left out. */
export const readSavedValues = (results: unknown, profile: SavedProfile): SavedValue[] =>
  inOrder(recordsIn(results), () => 0)
    .filter((stored) => firstSet(stored, profile.codeIn) || readStoredItem(stored).code)
    .map((stored) => toShownValue(stored, profile))

/**
 * Tells whether one of the values was chosen from cards with pictures. The tags of findings then stand at the dimension, not at the
 * values.
 */
export const holdsCards = (values: SavedValue[]) => values.some(({ kind }) => kind === 'en-select')
