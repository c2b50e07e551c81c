import type { SupervisionReport } from '@/common/api/supervision'
import { unescapeText } from '@/runtime'
import { inOrder } from './formFields'
import { logicKindOf } from './formProfiles'
import { resultsOf, tableRowsIn } from './reportFields'
import { withOrder } from './resultDimensions'
import type { SavedFile, SavedValue } from './savedValues'
import { readDimension, readReportField } from './sentRecords'
import { firstSet, isRecord, type Members, recordsIn, textOf, tryParseJsonString } from './storedText'
import { codesOfStored } from './storedValues'

// Converts the values of a stored report to read-only parts.

interface ReportPart {
  /** Heading of the part; empty: there is none. */
  title: string
  values: SavedValue[]
}

const says = (value: unknown) => (Array.isArray(value) ? value.length > 0 : textOf(value).trim() !== '')
const parse = (value: unknown) => tryParseJsonString(value, '[{')

function toReportText(value: unknown): string {
  if (!says(value)) return ''
  if (Array.isArray(value)) return value.map(toReportText).filter(Boolean).join('、')
  if (typeof value === 'boolean') return value ? '是' : '否'
  return isRecord(value) ? textOf(firstSet(value, ['label', 'title', 'name', 'fileName', 'url'])) || JSON.stringify(value) : textOf(value)
}

const nameIn = (url: string) => unescapeText(url.split('?')[0].split('/').filter(Boolean).pop() ?? '')

function reportFilesIn(stored: unknown): SavedFile[] {
  const value = parse(stored)
  return (Array.isArray(value) ? value : [value])
    .map((entry, place) => {
      const file: Members = isRecord(entry) ? entry : { url: typeof entry === 'string' ? entry.trim() : '' }
      const url = textOf(firstSet(file, ['url', 'path', 'fileUrl']))
      const endsOpen = url.split('?')[0].endsWith('/')
      return {
        url,
        name: textOf(firstSet(file, ['title', 'name', 'fileName', 'originName'])) || (!endsOpen && nameIn(url)) || `文件${place + 1}`,
      }
    })
    .filter(({ url }) => url)
}

const valuesIn = (results: unknown): SavedValue[] =>
  inOrder(
    withOrder(recordsIn(results), ({ sortOrder }) => sortOrder),
    () => 0,
  ).map(toReportValue)

/**
 * Returns the rows of a table. They are in `children` or, if `children` has the columns, in the value. A cell without a title or type
 * then takes these from its column.
 */
function reportRowsIn({ children, fieldValueParsed, fieldValue }: Members): SavedValue[][] {
  const rows = tableRowsIn(children)
  if (rows.length) return rows.map(valuesIn)
  const columns = recordsIn(children).map(readReportField)
  const withColumn = (cell: Members) => {
    const { title, type } = readReportField(cell)
    const column = columns.find(({ code }) => codesOfStored(cell).includes(code))
    return { ...cell, title: title || column?.title, type: type || column?.type }
  }
  return tableRowsIn(parse(fieldValueParsed || fieldValue)).map((cells) => valuesIn(cells.map(withColumn)))
}

function toReportValue(result: Members): SavedValue {
  const { title, type } = readReportField(result)
  const kind = logicKindOf(type)
  const shown = ['fieldValueDisplay', 'fieldValueParsed'].map((name) => result[name]).find(says) ?? result.fieldValue
  const value: SavedValue = { code: '', kind, title: title || (kind === 'detail' ? '明细' : '—'), time: '', tags: [], text: '' }
  if (kind === 'image') return { ...value, images: reportFilesIn(shown).map(({ url }) => url) }
  if (kind === 'file') return { ...value, files: reportFilesIn(shown) }
  return kind === 'detail'
    ? { ...value, rows: reportRowsIn(result), text: toReportText(parse(shown)) }
    : { ...value, text: toReportText(shown) }
}

/** Returns the parts of a report. Older reports have a single part without a heading. */
export function readReportParts({ dimensionList, resultList }: Partial<SupervisionReport>): ReportPart[] {
  const dimensions = [dimensionList, resultList].map(recordsIn).find((some) => some.some(resultsOf)) ?? [{ resultList }]
  return dimensions
    .map((dimension: Members) => ({
      title: dimension.showTitle === true ? readDimension(dimension).title : '',
      values: valuesIn(resultsOf(dimension)),
    }))
    .filter(({ values }) => values.length)
}

/**
 * Returns the period of a report, such as "2026-12-01 至 2026-12-31". If both days are the same, or one is missing, returns a single
 * day.
 */
export const periodOf = ({ startTime, endTime }: Partial<SupervisionReport>) =>
  [...new Set([startTime, endTime])].filter(Boolean).join(' 至 ')
