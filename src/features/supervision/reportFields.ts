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
import { firstSet, flatten, isRecord, listOf, type Members, recordsIn, textOf } from './storedText'
import { readTime } from './timeTexts'

// Reports have forms of their own kind, and give back what was entered together with its fields. Here both become a form
// as all others are.

// --- Fields

/** Patterns may be written in small letters; without one there is a day, or a time to the second. */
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
    // Numbers have no steps here.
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

/** Under which a report is created; a form without a code goes by the kind of its reports. */
export function reportFormCode(form: SupervisionReportForm | null | undefined, reportType: number): string {
  const own = isRecord(form) ? firstSet(form as Members, ['reportCode', 'code', 'formCode']) : undefined
  return textOf(own || formDimensions(form)[0]?.reportCode || reportType)
}

// --- A stored one

const resultsUnder = ['resultItemList', 'formItemList', 'resultList']
export const resultsOf = (dimension: Members) => resultsUnder.map((name) => dimension[name]).find(Array.isArray)

/** Each with its fields; none in the oldest reports, which have a plain list of answers. */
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

/** All answers of a report, whatever holds them. */
export const answersIn = (report: SupervisionReport): Members[] =>
  flatten(storedDimensions(report as unknown as Members).map((dimension) => recordsIn(resultsOf(dimension))))

const hasRows = ({ children }: Members) => Array.isArray(children) && Array.isArray(children[0])

/** As JSON where it is no plain value: so a text keeps what it can't show. An empty answer isn't a missing one. */
function answerOf(result: Members): unknown {
  const value = hasRows(result) ? result.children : (result.fieldValueParsed ?? result.fieldValue ?? '')
  return typeof value === 'object' ? JSON.stringify(value) : value
}

/** Days can be chosen here, and times of day where their pattern is known. */
function storedKind(item: Members): string {
  const { type } = readReportField(item)
  const { options } = item
  const kind = type.toLowerCase()
  return kind === 'date' || (kind === 'time' && isRecord(options) && textOf(options.format).trim()) ? 'datetime' : type
}

const withKinds = (item: Members): Members => ({ ...item, type: storedKind(item) })

function storedField(result: Members): SupervisionFormItem {
  const columns = hasRows(result) ? listOf<unknown[]>(result.children).find((row) => Array.isArray(row) && row.length) : result.children
  return { ...fieldOf(withKinds(result), recordsIn(columns).map(withKinds)), value: answerOf(result) }
}

/** Undefined: it doesn't tell its fields, and needs the form that it was written in. */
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

/** The form with the answers of a report that has nothing else. */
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

/** What its date field says, as far as it has one; otherwise today. */
export function reportDay(dimensions: FormDimension[], values: FormValues): string {
  const times = flatten(dimensions.map(({ fields }) => fields)).filter(({ type }) => type === 'datetime')
  const field =
    times.find(({ label, optionsConfig }) => label.includes('日期') || textOf(optionsConfig.key).toLowerCase().includes('date')) ?? times[0]
  return (field && dayIn(values[field.id])) ?? dayjs().format('YYYY-MM-DD')
}
