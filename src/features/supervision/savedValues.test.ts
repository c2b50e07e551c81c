/*
 * Pins how stored values become read-only text, files, rows and tags, then how display rules,
 * visits and dimension lists use them. Many tests read the same data with both `resultValues` and
 * `recordValues`, because the two profiles agree on plain text but differ on emptied values, codes
 * and tags. The later tests pass through readVisitDimensions, readResultDimensions and readVisits,
 * where order and hidden items matter as well.
 */
import { expect, test } from 'vitest'
import { logicActionShow, logicOpContains, logicTargetItem } from '@/common/api/supervisionCodes'
import { readResultDimensions } from './resultDimensions'
import { visibilityOfSaved } from './savedLogic'
import { readSavedValues, recordValues, resultValues, type SavedProfile } from './savedValues'
import { readVisitDimensions, readVisits } from './visitRecords'

const choices = { options: [{ value: 1, label: '完好' }, { value: '2', label: '渗水' }, { value: '3' }] }
const read = (stored: object, profile: SavedProfile = resultValues) => readSavedValues([{ formItemCode: 'A', ...stored }], profile)[0]

// A radio shows only the first entry of a list, so '["2","1"]' gives the label of 2; a value that
// matches no choice, such as 9, is shown as it is. Zero depends on the type: a number gives "0 kg"
// and a rate "0", but an input stays empty. Text that merely looks like JSON, such as "[窗角", must
// survive unchanged in a textarea.
test.each<[text: string, type: string, stored: object]>([
  ['渗水', 'radio', { fieldValue: '["2","1"]', options: choices }],
  ['9', 'radio', { fieldValue: 9, options: choices }],
  ['完好、渗水、3', 'checkbox', { fieldValue: '1, 2,3', options: choices }],
  ['一处', 'checkbox', { fieldValue: '1', fieldValueDisplay: ' 一处 ', options: choices }],
  ['12 kg', 'number', { fieldValue: '12', options: { unit: 'kg' } }],
  ['0 kg', 'number', { fieldValue: 0, options: { unit: 'kg' } }],
  ['', 'number', { fieldValue: '', options: { unit: 'kg' } }],
  ['0', 'rate', { fieldValue: 0 }],
  ['', 'input', { fieldValue: 0 }],
  ['{"a":1}', 'textarea', { fieldValue: '{"a":1}' }],
  ['[窗角', 'textarea', { fieldValue: '[窗角' }],
  ['甲、乙', 'select', { fieldValue: '["甲","乙"]' }],
  ['共2条', 'detail', { fieldValue: '[{},{}]', children: [] }],
  ['["/a.png"]', 'IMAGE', { fieldValue: '"[\\"/a.png\\"]"' }],
])('the text "%s" is read from a %s', (text, type, stored) => {
  expect(read({ type, ...stored }).text).toBe(text)
  expect(read({ type, ...stored }, recordValues).text).toBe(text)
})

test('files keep the names that users gave them, or take a name from their address', () => {
  // Six entries go in and four files come out: null and 3 are dropped, while {} is kept as a file
  // without an address. "/c/" ends in a slash, so it offers no name and gets the general one.
  const fieldValue = JSON.stringify([{ title: '通知书', filePath: '/a' }, '/b/%E5%9B%BE.pdf?v=1', '/c/', {}, null, 3])
  expect(read({ type: 'file', fieldValue }).files).toEqual([
    { name: '通知书', url: '/a' },
    { name: '%E5%9B%BE.pdf', url: '/b/%E5%9B%BE.pdf?v=1' },
    { name: '附件', url: '/c/' },
    { name: '附件', url: '' },
  ])
  // Images are bare addresses, so here {} disappears too.
  expect(read({ type: 'image', fieldValue }).images).toEqual(['/a', '/b/%E5%9B%BE.pdf?v=1', '/c/'])
})

test('an emptied value is empty in a result, and keeps its display text in a record', () => {
  // The three members hold different content, so the outcome reveals which one was read. An empty
  // `fieldValueParsed` counts as a value in a result, whereas a record moves on to the display
  // text.
  const stored = { type: 'image', fieldValueParsed: '', fieldValue: '["/u"]', fieldValueDisplay: '["/d"]' }
  expect([read(stored).images, read(stored, recordValues).images]).toEqual([[], ['/d']])
  // Unlike an empty text, null lets the record read `fieldValue`, and this comes before the
  // display text.
  expect(read({ ...stored, fieldValueParsed: null }, recordValues).images).toEqual(['/u'])
})

test('the rows of a table are read from lists of cells, and cells take missing members from their column', () => {
  const cell = { formItemCode: 'X', formItemTitle: '位置', fieldValue: '窗角' }
  // The table itself has the time 10:20, which cells without an `updateTime` of their own take
  // over.
  const rows = (stored: object) =>
    read({ type: 'detail', time: '10:20', ...stored }).rows!.map((row) => row.map(({ title, text, time }) => [title, text, time]))
  const shown = ['位置', '窗角', '10:20']
  // The empty row in the middle vanishes, so three lists give two rows.
  expect(rows({ children: [[cell], [], [cell, { ...cell, updateTime: '11:00' }]] })).toEqual([[shown], [shown, ['位置', '窗角', '11:00']]])
  // Cells that aren't wrapped in a row form a single row together.
  expect(rows({ children: [cell] })).toEqual([[shown]])
  // The stored cell has only the code Y and the value 2. Its title, type and choices come from the
  // column with the key Y, which is why 2 is shown as "渗水".
  const columns = [{ label: '状况', rawType: 'select', optionsConfig: { ...choices, key: 'Y' } }]
  expect(rows({ formItemDataList: [{ itemCode: 'Y', value: '2' }], options: { childrenList: columns } })).toEqual([
    [['状况', '渗水', '10:20']],
  ])
})

test('values are sorted; a value without a code is left out, unless a record has its code under another name', () => {
  // The entry with only a `sortOrder` and the null are dropped by both profiles. The entry with
  // the id 3 has no number and still comes first, so a missing number isn't replaced by the
  // position here.
  const results = [
    { formItemCode: 'B', sortOrder: 2 },
    { sortOrder: 1 },
    { id: 3 },
    { resultCode: 'R', sortOrder: 1 },
    { options: { key: 'K' }, sortOrder: '1' },
    null,
  ]
  expect(readSavedValues(results, resultValues).map(({ code }) => code)).toEqual(['3', 'K', 'B'])
  // The record keeps the entry with `resultCode`, but its code is empty. It shares the number 1
  // with K and stays before it, as in the list.
  expect(readSavedValues(results, recordValues).map(({ code }) => code)).toEqual(['3', '', 'K', 'B'])
})

// For [4, "3", 2, 3] a result lists each status once, with 3 first, while a record keeps order and
// duplicates; 2 gives no tag in either. If `status` and `statusList` are both present, the result
// follows the first and the record the second. Only the record shows `statusText`, and not without
// a status.
test.each<[stored: object, result: string[], record: string[]]>([
  [{ statusList: [4, '3', 2, 3] }, ['需整改', '待复查'], ['待复检', '需整改', '需整改']],
  [{ status: 3, statusText: '漏水' }, ['需整改'], ['漏水']],
  [{ status: 4, statusList: [{ status: 3 }] }, ['待复查'], ['需整改']],
  [{ status: 'needRectify' }, [], []],
  [{ status: '', statusText: '需整改' }, [], []],
])('the tags of %j', (stored, result, record) => {
  // A tag without its own text is named here by its status. The fallback "待复检" differs from "待复查",
  // so the expected words also show whether the tag brought its own text.
  const words = (profile: SavedProfile) =>
    read(stored, profile).tags.map(({ status, text }) => text ?? { rectify: '需整改', review: '待复检' }[status as string])
  expect([words(resultValues), words(recordValues)]).toEqual([result, record])
})

// --- Display rules

const rule = (targetCode: string, relateCode: string, value: string) => ({
  targetType: logicTargetItem,
  targetAction: logicActionShow,
  targetCode,
  logicExpressionGroupList: [{ condition: 'and', logicExpression: [{ relateCode, condition: logicOpContains, valueList: [value] }] }],
})

// The rule looks for "2" in the value of A. If several choices are allowed, '["1","2"]' and "1,2"
// are split into entries and "2" is found; with `multiple: false` the same text counts as one
// value and doesn't match. An en-select allows several choices unless its options forbid it.
test.each<[shown: boolean, type: string, options: object, fieldValue: string]>([
  [true, 'en-select', {}, '["1","2"]'],
  [true, 'EN_SELECT', {}, '1,2'],
  [false, 'en-select', { multiple: false }, '["1","2"]'],
  [true, 'select', { multiple: true }, '["1","2"]'],
  [true, 'checkbox', {}, '["1","2"]'],
  [false, 'checkbox', {}, '["1"]'],
])('%s: an item that depends on the second choice of a %s %j is shown', (shown, formItemType, options, fieldValue) => {
  const items = [
    { formItemCode: 'A', formItemType, options, fieldValue },
    { formItemCode: 'B', formItemType: 'input', fieldValue: '渗水' },
  ]
  expect(visibilityOfSaved([rule('B', 'A', '2')], [{ dimensionCode: 'D', items }], resultValues).visibleItemMap.B).toBe(shown)
})

test('a visit leaves out items that its rules hid, and dimensions without any item left', () => {
  const dimension = (dimensionCode: string, sort: number, formItemResults: object[]) =>
    ({ dimensionCode, dimensionTitle: dimensionCode, sort, statusList: [3], formItemResults }) as never
  // All three dimensions are sent the status 3, yet only "后" ends with a tag.
  const dimensionDetails = [
    dimension('后', 3, [{ formItemCode: 'C', formItemType: 'en-select', fieldValue: '1' }]),
    dimension('空', 2, [{ formItemCode: 'B', fieldValue: '' }]),
    dimension('前', 0, [{ formItemCode: 'A', formItemType: 'radio', fieldValue: '1' }]),
  ]
  const shown = (rules: object[], details = dimensionDetails) =>
    readVisitDimensions({ dimensionDetails: details }, rules).map(({ title, tags }) => title + tags.length)
  // The 0 in `sort` doesn't put "前" first: it comes after "后", which has 3.
  expect(shown([])).toEqual(['空0', '后1', '前0'])
  // A holds "1", so the rule hides B, the only item of "空", and the dimension goes with it.
  expect(shown([rule('B', 'A', '2')])).toEqual(['后1', '前0'])
  // A dimension that was sent without items stays, because no rule emptied it.
  expect(shown([], [dimension('空', 1, [])])).toEqual(['空0'])
})

// --- Lists

test('dimensions are sorted by number or else by position', () => {
  // The numbers used are 2, 2, 3 and 1: the second and third entries take their positions, since a
  // missing number and 0 count alike. The second is then left out because it has no code.
  const dimensions = readResultDimensions([
    { code: 'A', sortOrder: 2, totalStatus: [4, { value: '3' }], fieldValueDisplay: ' 渗水 ' },
    { title: '没有编码' },
    { id: 3, sortOrder: 0, isSupervision: true },
    { dimensionCode: 'C', sortOrder: '1' },
  ] as never)
  expect(dimensions.map(({ code, text, tags, isFilled, isTicked }) => [code, text, tags.length, isFilled, isTicked])).toEqual([
    ['C', '未填写', 0, false, false],
    ['A', '渗水', 2, true, false],
    ['3', '已填写', 0, true, true],
  ])
})

test('the latest visit comes first, and visits of the same day keep their order', () => {
  const visits = readVisits([
    {
      date: '2024-05-06',
      weekDay: '星期一',
      batchCode: '1',
      operNameList: ['甲', '', null, '乙'],
      dimensionRecords: [
        { dimensionTitle: '后', sort: 2, statusList: [2, 3, 4, 3], statusTextList: ['', '', '复看'] },
        { sort: 0, statusTextList: ['需整改', '待复查', '正常', 4, ' '] },
      ],
    },
    { batchCode: '2' },
    { date: '2024-05-08', batchCode: '3' },
    { date: '2024-05-08', batchCode: '4' },
  ] as never)
  // Visits without a date go last, and empty names are skipped before the rest are joined.
  expect(visits.map(({ day, names, codes }) => [day, names, codes.batchCode])).toEqual([
    ['2024-05-08', '—', '3'],
    ['2024-05-08', '—', '4'],
    ['2024-05-06 星期一', '甲、乙', '1'],
    ['—', '—', '2'],
  ])
  // Texts belong to statuses by position, so "复看" goes with the 4; the leading 2 gives no tag, but
  // still takes up a position. Without a `statusList`, the tags are read from the texts
  // themselves: "正常" and the blank give none, and the number 4 gives a review tag without text.
  expect(visits[2].lines).toEqual([
    { title: '—', tags: [{ status: 'rectify', text: '需整改' }, { status: 'review', text: '待复查' }, { status: 'review' }] },
    { title: '后', tags: [{ status: 'rectify' }, { status: 'review', text: '复看' }, { status: 'rectify' }] },
  ])
  // A visit without dimensions still gets one line, with a dash as its title.
  expect(visits[3].lines).toEqual([{ title: '—', tags: [] }])
})
