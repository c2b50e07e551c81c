import dayjs from 'dayjs'
import type {
  SupervisionFormItem,
  SupervisionFormTicket,
  SupervisionItemOptions,
  SupervisionReport,
  SupervisionReportForm,
} from '@/common/api/supervision'
import type { FormDimension, FormValues } from './formModel'
import { readDimension, readReportField } from './sentRecords'
import { firstSet, flatten, isRecord, listOf, type Members, recordsIn, textOf, tryParseJsonString } from './storedText'
import { storedIn } from './storedValues'
import { readTime } from './timeTexts'

// Converts the forms of reports, and stored reports, to the format of all other supervision forms. Except for the oldest reports, a
// stored report contains its fields together with their values.

// --- Fields

/**
 * Returns the pattern of a date. The server may write years, days and hours in small letters, as in "yyyy-MM-dd hh:mm". Without a
 * pattern, the user chooses a day or, if `showTime` is set, a time to the second.
 */
function patternOf({ format, showTime }: SupervisionItemOptions): string {
  const pattern = textOf(format)
    .trim()
    .replace(/yyyy|yy|d|h/g, (part) => part.toUpperCase())
  return pattern || (showTime === true ? 'YYYY-MM-DD HH:mm:ss' : 'YYYY-MM-DD')
}

function fieldOf(item: Members, columns: unknown = item.children): SupervisionFormItem {
  const options = isRecord(item.options) ? (item.options as SupervisionItemOptions) : {}
  const { code, title, type } = readReportField(item)
  return {
    code,
    title,
    type: type || undefined,
    sortOrder: item.sortOrder as number,
    // Numbers in reports have no steps.
    options: { ...options, format: patternOf(options), step: undefined },
    children: recordsIn(columns).map((column) => fieldOf(column)),
  }
}

// --- A new report

const dimensionsUnder = ['dimensionList', 'dimensions', 'data']

const formDimensions = (form: SupervisionReportForm | null | undefined) =>
  recordsIn(isRecord(form) ? dimensionsUnder.map((name) => (form as Members)[name]).find(Boolean) : form).filter(
    ({ dimensionCode }) => dimensionCode,
  )

export const readReportForm = (form: SupervisionReportForm | null | undefined): SupervisionFormTicket => ({
  dimensionFormItemList: formDimensions(form).map((dimension) => ({
    ...dimension,
    formItemList: recordsIn(dimension.formItemList).map((item) => fieldOf(item)),
  })),
})

/** Returns the code of the form for a new report. If the form has no code, the type of the report is used. */
export function reportFormCode(form: SupervisionReportForm | null | undefined, reportType: number): string {
  const own = isRecord(form) ? firstSet(form as Members, ['reportCode', 'code', 'formCode']) : undefined
  return textOf(own || formDimensions(form)[0]?.reportCode || reportType)
}

// --- A stored report

const resultsUnder = ['resultItemList', 'formItemList', 'resultList']
export const resultsOf = (dimension: Members) => resultsUnder.map((name) => dimension[name]).find(Array.isArray)

/**
 * Returns the dimensions of a stored report, with their fields. The oldest reports have only a plain list of values without
 * dimensions: for these reports the result is empty.
 */
function storedDimensions({ dimensionList, resultList }: Members): Members[] {
  if (Array.isArray(dimensionList)) return recordsIn(dimensionList)
  const results = recordsIn(resultList)
  if (results.some(resultsOf)) return results
  if (!results.every(({ dimensionCode }) => dimensionCode)) return []
  const codes = [...new Set(results.map(({ dimensionCode }) => textOf(dimensionCode)))]
  return codes.map((code) => ({
    dimensionCode: code,
    resultItemList: results.filter(({ dimensionCode }) => textOf(dimensionCode) === code),
  }))
}

/** Returns the values of all dimensions of a report. */
export const answersIn = (report: SupervisionReport): Members[] =>
  flatten(storedDimensions(report as unknown as Members).map((dimension) => recordsIn(resultsOf(dimension))))

/**
 * Returns the rows of a stored table, each as a list of its cells. The server sends a row as such a list, or as a record with the list
 * in `children`. A record with a type isn't a row but a column, and is left out.
 */
export const tableRowsIn = (stored: unknown): Members[][] =>
  listOf<unknown>(stored)
    .map((row) => recordsIn(isRecord(row) && !readReportField(row).type ? row.children : row))
    .filter((cells) => cells.length)

/** Turns a list of files in a cell into JSON text, because reports have only text fields for files. */
function withText(cell: Members): Members {
  const value = storedIn(cell)
  return typeof value === 'object' && value ? { ...cell, fieldValueParsed: JSON.stringify(value) } : cell
}

/**
 * Returns the stored value of a field. Lists and records become JSON text, so that a text field keeps them unchanged. A missing value
 * becomes an empty text: otherwise a date would begin with the present time.
 */
function answerOf(result: Members): unknown {
  // The oldest reports have no types.
  const mayBeTable = ['', 'detail'].includes(readReportField(result).type.toLowerCase())
  const rows = mayBeTable ? [result.children, result.fieldValueParsed].map(tableRowsIn).find(({ length }) => length) : undefined
  const value = rows?.map((cells) => cells.map(withText)) ?? result.fieldValueParsed ?? result.fieldValue ?? ''
  return typeof value === 'object' ? JSON.stringify(value) : value
}

/**
 * Returns the type of a stored field. The type "date" becomes "datetime", so that the user chooses the value on wheels. The type
 * "time" also becomes "datetime" if the field has a pattern.
 */
function storedKind(item: Members): string {
  const { type } = readReportField(item)
  const { options } = item
  const kind = type.toLowerCase()
  return kind === 'date' || (kind === 'time' && isRecord(options) && textOf(options.format).trim()) ? 'datetime' : type
}

const withKinds = (item: Members): Members => ({ ...item, type: storedKind(item) })

/**
 * Returns the columns of a stored table. They are in `children`, unless `children` is empty or has the rows: then the columns are
 * taken from the cells in `answer`.
 */
function columnsOf({ children }: Members, answer: unknown): Members[] {
  const columns = recordsIn(children)
  if (columns.length && !tableRowsIn(columns).length) return columns
  const cells = flatten(tableRowsIn(tryParseJsonString(answer, '[')))
  const codes = cells.map((cell) => readReportField(cell).code)
  return cells.filter((_, place) => codes.indexOf(codes[place]!) === place)
}

function storedField(result: Members): SupervisionFormItem {
  const value = answerOf(result)
  return { ...fieldOf(withKinds(result), columnsOf(result, value).map(withKinds)), value }
}

/** Converts a stored report to a form. undefined: the report lacks its fields, and needs the form in which it was written. */
export function readStoredReport(report: SupervisionReport): SupervisionFormTicket | undefined {
  const dimensions = storedDimensions(report as unknown as Members)
  if (!dimensions.length) return undefined
  return {
    dimensionFormItemList: dimensions
      .map((dimension, place) => ({
        dimensionCode: readDimension(dimension).code,
        dimensionTitle: readDimension(dimension).title,
        showTitle: dimension.showTitle === true,
        sortOrder: Number(dimension.sortOrder) || place + 1,
        formItemList: recordsIn(resultsOf(dimension)).map(storedField),
      }))
      .filter(({ formItemList }) => formItemList.length),
  }
}

/**
 * Returns the form that the server has now, filled with the values of an old report: the oldest reports store their values without the
 * titles and types of the fields.
 */
export function readOldReport({ resultList }: SupervisionReport, form: SupervisionReportForm | null | undefined): SupervisionFormTicket {
  const answers = new Map(
    recordsIn(resultList).map((result) => [textOf(result.formItemCode) || readReportField(result).code, answerOf(result)]),
  )
  return {
    dimensionFormItemList: formDimensions(form).map((dimension) => ({
      ...dimension,
      formItemList: recordsIn(dimension.formItemList).map((item) => ({
        ...fieldOf(withKinds(item), recordsIn(item.children).map(withKinds)),
        value: answers.get(readReportField(item).code),
      })),
    })),
  }
}

// --- The day that a report is about

function dayIn(value: unknown): string | undefined {
  const text = textOf(value).trim()
  const written = /(\d{4})[-/.年](\d\d?)[-/.月](\d\d?)/.exec(text) ?? /^(\d{4})(\d\d)(\d\d)$/.exec(text)
  if (written)
    return written
      .slice(1)
      .map((part) => part.padStart(2, '0'))
      .join('-')
  const time = /^\d*$/.test(text) ? undefined : readTime(text)
  return time === undefined ? undefined : dayjs(time).format('YYYY-MM-DD')
}

/** Returns the day in the date field of a report or, without a readable day, today. */
export function reportDay(dimensions: FormDimension[], values: FormValues): string {
  const times = flatten(dimensions.map(({ fields }) => fields)).filter(({ type }) => type === 'datetime')
  const field =
    times.find(({ label, optionsConfig }) => label.includes('日期') || textOf(optionsConfig.key).toLowerCase().includes('date')) ?? times[0]
  return (field && dayIn(values[field.id])) ?? dayjs().format('YYYY-MM-DD')
}
