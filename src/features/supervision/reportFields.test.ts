/*
 * Checks how report forms and stored reports become fields, and how their values are written back.
 * A form or report is first read into a ticket, which `normalizeTicketDimensions` turns into
 * fields under the `reportForm` profile; the tests then look at those fields or pass them on to
 * the functions for dates, missing values and sending. Stored reports come in several shapes, and
 * the cases make sure that reading each of them loses no value.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import type { SupervisionItemOptions, SupervisionReport, SupervisionReportForm, SupervisionReportItem } from '@/common/api/supervision'
import { formatDatetime, wheelsFor } from './dateTimes'
import { normalizeTicketDimensions } from './formFields'
import type { FormValues } from './formModel'
import { reportForm } from './formProfiles'
import { missingValue, serializeFieldValue } from './formValues'
import { readOldReport, readReportForm, readStoredReport, reportDay } from './reportFields'

const formOf = (...formItemList: SupervisionReportItem[]): SupervisionReportForm => [{ dimensionCode: 'D', formItemList }]
/**
 * Looks at the first dimension only, so each test puts all its items into one.
 */
const fieldsOf = (ticket: ReturnType<typeof readStoredReport>) => normalizeTicketDimensions(ticket, reportForm)[0].fields
const newFields = (...items: SupervisionReportItem[]) => fieldsOf(readReportForm(formOf(...items)))

// Separators and a time of day don't matter, and a month alone counts as its first day. A text
// without a date falls back to today.
test.each([
  ['2024年03月05日', '2024-03-05'],
  ['2024/3/5 09:07', '2024-03-05'],
  ['20240305', '2024-03-05'],
  ['2024-12', '2024-12-01'],
  ['09:30', dayjs().format('YYYY-MM-DD')],
  ['', dayjs().format('YYYY-MM-DD')],
])('a report dated "%s" is filed under %s', (value, day) => {
  const dimensions = normalizeTicketDimensions(
    readReportForm(formOf({ code: 'T', type: 'datetime', title: '开工' }, { code: 'R', type: 'datetime', title: '汇报日期' })),
    reportForm,
  )
  // T is a date too and comes first, so a result other than 2020-01-01 shows that the day was
  // taken from R, the field titled 汇报日期.
  expect(reportDay(dimensions, { T: '2020-01-01', R: value })).toBe(day)
})

// The wheels and the written text are settled separately. With `showTime: true` the user picks a
// time that the format yyyy-MM-dd then leaves out; with `showTime: false` the time can't be
// picked, and a format with HH:mm writes 00:00. The text 'false' doesn't switch the time off.
test.each<[options: SupervisionItemOptions, wheels: string, written: string]>([
  [{ format: 'yyyy-MM-dd', showTime: true }, 'YYYY-MM-DD HH:mm', '2024-03-05'],
  [{ format: 'yyyy/M/d HH:mm', showTime: false }, 'YYYY-MM-DD', '2024/3/5 00:00'],
  [{ format: 'yyyy/M/d HH:mm', showTime: 'false' }, 'YYYY-MM-DD HH:mm', '2024/3/5 09:07'],
  [{ showTime: true }, 'YYYY-MM-DD HH:mm:ss', '2024-03-05 09:07:02'],
  [{}, 'YYYY-MM-DD', '2024-03-05'],
  [{ format: 'h时mm分' }, 'HH:mm', '9时07分'],
  [{ format: 'HH:mm:ss' }, 'HH:mm:ss', '09:07:02'],
])('a date with %j is chosen as %s and written as %s', (options, wheels, written) => {
  const { optionsConfig } = newFields({ code: 'T', type: 'datetime', options })[0]
  expect(wheelsFor(optionsConfig, reportForm)).toBe(wheels)
  // Cuts the moment down to what the wheels can return: for HH:mm the date is skipped and '09:07'
  // remains, for YYYY-MM-DD only the first ten characters.
  const chosen = '2024-03-05 09:07:02'.slice(wheels.startsWith('HH') ? 11 : 0).slice(0, wheels.length)
  expect(formatDatetime(chosen, optionsConfig, reportForm)).toBe(written)
})

test('an empty table is reported before its columns, and sent with its empty cells', () => {
  const [table] = newFields({
    code: 'T',
    type: 'detail',
    options: { required: true },
    children: [
      { code: 'A', title: '部位', options: { required: true } },
      { code: 'B', type: 'image' },
    ],
  })
  const values: FormValues = { T: table!.value }
  // Both the table and its column A lack a value. This profile asks for tables first, so the
  // message names the table, by a general word because it has no title.
  expect(missingValue([table!], values, reportForm)).toBe('明细必填')
  // This profile sends empty values, so the blank row isn't left out: the text column gives '' and
  // the image column '[]'. The cells have no status, since `JSON.stringify` omits undefined
  // members.
  expect(serializeFieldValue(table!, table!.value, reportForm)).toBe(
    '[[{"formItemCode":"A","fieldValue":""},{"formItemCode":"B","fieldValue":"[]"}]]',
  )
})

// Files and nested choices become text fields that hold their JSON, so the whole structure
// survives, also inside a table. An empty date must not turn into the present time, neither as ''
// nor as null in a row.
test('a stored report keeps its values: an empty date stays empty, a time of day stays a text', () => {
  const stored = [
    { formCode: 'A', type: 'datetime', fieldValue: '' },
    { formCode: 'B', type: 'time', fieldValue: '09:30' },
    { formCode: 'C', type: 'date', fieldValue: '2024-03-05' },
    { formCode: 'E', type: 'file', fieldValueParsed: [{ url: 'a.pdf' }] },
    { formCode: 'E2', type: 'select', fieldValueParsed: [{ label: '屋面', children: [{ label: '天沟' }] }] },
    {
      formCode: 'F',
      type: 'detail',
      children: [
        [
          { formCode: 'G', type: 'datetime', fieldValue: null },
          { formCode: 'H', type: 'file', fieldValueParsed: [{ url: 'b.pdf' }] },
        ],
      ],
    },
  ]
  const fields = fieldsOf(readStoredReport({ code: 'R', dimensionList: [{ code: 'D', resultItemList: stored }] } as SupervisionReport))
  expect(fields.map(({ type }) => type)).toEqual(['datetime', 'input', 'datetime', 'input', 'input', 'detail'])
  expect(fields.map(({ value }) => value)).toEqual([
    '',
    '09:30',
    '2024-03-05',
    '[{"url":"a.pdf"}]',
    '[{"label":"屋面","children":[{"label":"天沟"}]}]',
    [expect.objectContaining({ G: '', H: '[{"url":"b.pdf"}]' })],
  ])
})

test.each<[name: string, row: (cells: object[]) => object]>([
  ['a list', (cells) => cells],
  ['a record', (cells) => ({ children: cells })],
])('a stored table without columns takes them from its rows, each of which is %s', (_name, row) => {
  const cell = (formItemCode: string, fieldValue: string) => ({ formItemCode, fieldValue })
  // The first row lacks B, so the columns must be gathered from all rows. That row then gains an
  // empty B when it is written back, while the second returns unchanged, with its photo list still
  // a text.
  const rows = [[cell('A', '5幢')], [cell('A', '3幢'), cell('B', '[{"url":"a.jpg"}]')]]
  const stored = { formCode: 'T', type: 'detail', fieldValue: JSON.stringify(rows.map(row)), children: [] }
  const [table] = fieldsOf(readStoredReport({ code: 'R', dimensionList: [{ code: 'D', resultItemList: [stored] }] } as SupervisionReport))
  expect(JSON.parse(serializeFieldValue(table!, table!.value, reportForm)!)).toEqual([[cell('A', '5幢'), cell('B', '')], rows[1]])
})

test('a stored table keeps its rows, also if a column has `children` of its own', () => {
  const rows = [[{ formItemCode: 'A', fieldValue: '5幢' }], [{ formItemCode: 'A', fieldValue: '3幢' }]]
  // A row may also be a record with `children`, as in the test above. This column has the same
  // shape but must be read as a column, with the rows taken from `fieldValue`.
  const column = { formCode: 'A', type: 'select', children: [{ code: 'B', title: '屋面' }] }
  const stored = { formCode: 'T', type: 'detail', fieldValue: JSON.stringify(rows), children: [column] }
  const [table] = fieldsOf(readStoredReport({ code: 'R', dimensionList: [{ code: 'D', resultItemList: [stored] }] } as never))
  expect(JSON.parse(serializeFieldValue(table!, table!.value, reportForm)!)).toEqual(rows)
})

test('the oldest reports are read into the present form', () => {
  const old = { code: 'R', dimensionList: [], resultList: [{ formItemCode: 'A', fieldValueParsed: 8 }] } as SupervisionReport
  // With an empty `dimensionList` there is nothing to build fields from, and the result is
  // undefined.
  expect(readStoredReport(old)).toBeUndefined()
  // The old record has only codes and values, so the present form supplies the fields. The number
  // 8 becomes the text '8', and B, which the record doesn't know, starts empty.
  expect(fieldsOf(readOldReport(old, formOf({ code: 'A', type: 'number' }, { code: 'B' }))).map(({ value }) => value)).toEqual(['8', ''])
})
