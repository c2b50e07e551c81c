/*
 * Checks that records sent under differing member names come out in one shape. The first cases
 * feed single records to the readers directly or through `readItems`; the later ones send whole
 * reports through `readReportParts`, where dimensions, fields and table cells must be found in
 * several layouts. Each group of cases shares one expected result, so a new layout needs only a
 * new row.
 */
import { expect, test } from 'vitest'
import type { SupervisionReport } from '@/common/api/supervision'
import { reportPageOf } from './reportPage'
import { readReportParts } from './reportValues'
import { readCategory, readDimension } from './sentRecords'
import { readItems } from './supervisedItem'

// An empty text or null counts as no value: in the second row `code` is '', so 'WLM01' comes from
// `id`. The last row keeps `code` and `itemCode` apart, as 'ZC7' must not replace 'WLM01'.
test.each([
  [{ code: 'WLM01', title: '外墙', formCode: 'JLB01' }, 'WLM01'],
  [{ code: '', id: 'WLM01', title: '', label: '外墙', supervisionFormCode: 'JLB01' }, 'WLM01'],
  [{ id: 'WLM01', name: '外墙', formCode: null, supervisionForm: { code: 'JLB01' } }, 'WLM01'],
  [{ code: 'WLM01', itemCode: 'ZC7', title: '外墙', label: '墙', formCode: 'JLB01', supervisionForm: null }, 'ZC7'],
])('an asset is read from %j', (sent, itemCode) => {
  // The null entry must yield no item, since `toMatchObject` also compares the length of the list.
  expect(readItems([sent as never, null as never])).toMatchObject([{ code: 'WLM01', title: '外墙', formCode: 'JLB01', itemCode }])
})

// The full path serves only when `categoryTitle` is empty; in the second row '小区/建筑' must not
// become the title.
test.each([[{ code: 'JZ', categoryTitle: '', fullPath: '建筑' }], [{ code: 'JZ', categoryTitle: '建筑', fullPath: '小区/建筑' }]])(
  'a category is read from %j',
  (sent) => {
    expect(readCategory(sent)).toEqual({ code: 'JZ', title: '建筑' })
  },
)

test.each([
  [{ dimensionCode: 'D', dimensionTitle: '墙面', lastUpdateTime: '10:00' }],
  [{ code: 'D', title: '墙面', updateTime: '10:00' }],
  [{ id: 'D', dimensionTitle: null, title: '墙面', updatedAt: '10:00' }],
])('a dimension is read from %j', (sent) => expect(readDimension(sent)).toEqual({ code: 'D', title: '墙面', time: '10:00' }))

test('a report on a list has its code under one of two names', () => {
  // The second report has both names, and `code` wins over `reportCode`.
  expect(reportPageOf([{ reportCode: 'HB1' }, { code: 'HB2', reportCode: 'HBB1' }] as never).rows.map(({ code }) => code)).toEqual([
    'HB1',
    'HB2',
  ])
})

const answer = { title: '工作内容', type: 'textarea', fieldValue: '巡查屋面' }
const heading = { title: '监理工作', showTitle: true }

// The last case has no dimension around its result, so its part is expected with an empty title,
// the default of `title`.
test.each<[name: string, sent: object, title?: string]>([
  ['dimensions', { dimensionList: [{ ...heading, resultItemList: [answer] }] }, '监理工作'],
  ['dimensions with fields', { dimensionList: [{ dimensionTitle: '监理工作', showTitle: true, formItemList: [answer] }] }, '监理工作'],
  [
    'dimensions with results',
    { dimensionList: [{ ...heading, resultList: [{ formItemTitle: '工作内容', formItemType: 'textarea', fieldValue: '巡查屋面' }] }] },
    '监理工作',
  ],
  ['dimensions among its results', { dimensionList: null, resultList: [{ ...heading, formItemList: [answer] }] }, '监理工作'],
  ['results alone', { dimensionList: [], resultList: [{ ...answer, dimensionCode: 'D' }] }],
])('a report is read from %s', (_name, sent, title = '') => {
  expect(readReportParts(sent as SupervisionReport)).toMatchObject([{ title, values: [{ title: '工作内容', text: '巡查屋面' }] }])
})

test.each<[name: string, table: object]>([
  [
    'its value, beside the columns',
    {
      children: [
        { code: 'A', title: '部位', type: 'input', children: [] },
        { code: 'B', title: '照片', type: 'image' },
      ],
    },
  ],
  [
    '`children`',
    {
      children: [
        [
          { code: 'A', title: '部位', fieldValue: '5幢' },
          { code: 'B', title: '照片', type: 'image', fieldValue: '[{"url":"a.jpg"}]' },
        ],
      ],
    },
  ],
])('the table of a report has its rows in %s', (_name, table) => {
  // The picture cell holds JSON inside JSON, so it must be parsed a second time. Cell A has a null
  // title and cell B neither title nor type; when `children` holds columns, the expected titles
  // and the picture depend on those columns.
  const fieldValue =
    '[[{"formItemCode":"A","title":null,"fieldValue":"5幢"},{"formItemCode":"B","fieldValue":"[{\\"url\\":\\"a.jpg\\"}]"}]]'
  const sent = { dimensionList: [{ resultItemList: [{ code: 'T', type: 'detail', fieldValue, ...table }] }] }
  const [{ values }] = readReportParts(sent as never)
  expect(values[0]!.rows).toMatchObject([
    [
      { title: '部位', text: '5幢' },
      { title: '照片', images: ['a.jpg'] },
    ],
  ])
})
