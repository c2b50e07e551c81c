/*
 * Follows an answer through a supervision form: raw items from the server are read into fields,
 * their values and switches are judged, and the result is turned back into what is sent. The cases
 * start from raw items and let normalizeTicketDimensions build the fields, so a change in reading
 * can also break the tests of missing values, findings and sending. Many cases run one item under
 * several profiles, where an expectation that is left out equals the one before it. Shared items
 * are constants, which the cases vary by spreading them into new objects.
 */
import { describe, expect, test } from 'vitest'
import type { SupervisionFormItem } from '@/common/api/supervision'
import { normalizeTicketDimensions, storedInTicket } from './formFields'
import type { DetailRow, FieldValue, FormValues, SupervisionFormField } from './formModel'
import { assetForm, assetTask, type FormProfile, pointTask, reportForm } from './formProfiles'
import {
  buildFormItemDataList,
  computeDimensionRuntimeStatus,
  missingValue,
  needsRectify,
  type RectifySwitch,
  serializeFieldValue,
  untouchedFindings,
  withNewFindings,
} from './formValues'

/**
 * The dimension needs a code, or it would be left out and there would be no first entry. With an
 * empty list of items it still exists, which the test of pending dimensions relies on.
 */
const fieldsOf = (items: SupervisionFormItem[], profile: FormProfile = assetTask) =>
  normalizeTicketDimensions({ dimensionFormItemList: [{ code: 'D', formItemList: items }] }, profile)[0].fields
/**
 * Code and title come before the spread, so a case can replace them, for instance by an empty
 * title. An undefined profile falls through to the default of fieldsOf.
 */
const fieldOf = (item: SupervisionFormItem, profile?: FormProfile) => fieldsOf([{ code: 'F', title: '项', ...item }], profile)[0]
/**
 * Gives the state of a form that has just been opened: the starting value of each field under its
 * id. Cells stay inside the rows of their table.
 */
const valuesOf = (fields: SupervisionFormField[]) => fields.reduce<FormValues>((values, { id, value }) => ({ ...values, [id]: value }), {})
const options = ['a', 'b', 'c'].map((value) => ({ value, label: value }))
/**
 * Empty maps hide nothing, because only an entry with false hides a dimension or item. Without
 * switches, each field keeps the state that it was read with.
 */
const shown = { visibility: { visibleDimensionMap: {}, visibleItemMap: {} }, switches: {} }

test('dimensions are sorted by number or else by position, and dimensions without a code are left out', () => {
  const dimensionFormItemList = [
    { code: 'C', sortOrder: 3 },
    { title: '无编码' },
    { dimensionCode: 'A', name: '甲' },
    { code: 'B', sortOrder: '2' },
  ]
  const codes = (profile: FormProfile) =>
    normalizeTicketDimensions({ dimensionFormItemList }, profile).map(({ dimensionCode }) => dimensionCode)
  // The expected order fits positions that count from one and include the dimension without a
  // code: A is third, ties with the 3 of C and stays behind it. Counted from zero, A would get 2,
  // tie with B and come out ahead of it.
  expect(codes(assetTask)).toEqual(['B', 'C', 'A'])
  // Here a missing number sorts before the numbers, so A precedes 2 and 3.
  expect(codes(assetForm)).toEqual(['A', 'B', 'C'])
  expect(normalizeTicketDimensions(undefined, assetTask)).toEqual([])
})

/**
 * The spread keeps a key whose value is undefined, and this matters: maxChoose set to undefined
 * allows one choice under assetTask, just like null, while a missing key sets no limit.
 */
const choice = (type: string, set: object = {}) => ({ type, options: { options, ...set } })

describe('stored values', () => {
  // Expected values are listed for assetTask, pointTask and assetForm. For the list ["b","c"] of a
  // radio, the first takes "b", and the others join the entries to "b,c".
  test.each<[name: string, item: SupervisionFormItem, task: FieldValue, point?: FieldValue, asset?: FieldValue]>([
    ['a text of several values', { ...choice('checkbox'), value: 'a, b,,c' }, ['a', 'b', 'c']],
    ['several values as JSON', { ...choice('EN_SELECT'), value: '["a",{"code":"b"}]' }, ['a', 'b'], ['a', 'b'], '["a",{"code":"b"}]'],
    [
      'more values than allowed',
      { ...choice('checkbox', { maxChoose: 2 }), value: ['a', 'b', 'c'] },
      ['a', 'b'],
      ['a', 'b', 'c'],
      ['a', 'b', 'c'],
    ],
    ['no limit set', { ...choice('checkbox', { maxChoose: null }), value: ['a', 'b'] }, ['a'], ['a', 'b'], ['a', 'b']],
    ['a limit that came as null', { ...choice('checkbox', { maxChoose: undefined }), value: ['a', 'b'] }, ['a'], ['a', 'b'], ['a', 'b']],
    ['no setting for a limit', { ...choice('checkbox'), value: ['a', 'b'] }, ['a', 'b']],
    ['a list for one choice', { ...choice('radio'), value: ['b', 'c'] }, 'b', 'b,c', 'b,c'],
    ['a choice that holds several by its settings', { ...choice('radio', { multiple: true }), value: 'b' }, ['b'], 'b', 'b'],
    ['the member value, even if it is empty', { value: null, fieldValue: '旧' }, ''],
    ['a text in quotation marks', { value: '"abc"' }, 'abc', '"abc"', 'abc'],
    ['a remark that happens to be a record', { type: 'textarea', value: '{"a":1}' }, '{"a":1}'],
    ['a remark that happens to hold records', { type: 'textarea', value: '[{"a":1}]' }, '[{"a":1}]'],
    ['stars', { type: 'rate', value: '3.5' }, 3.5],
    ['a number', { type: 'number', value: ' 7 ' }, '7'],
  ])('%s', (_name, item, task, point = task, asset = point) => {
    // Profiles differ in more than options. assetForm doesn't know EN_SELECT and reads it as a
    // plain input, so the JSON stays a text. pointTask doesn't count a quotation mark as the start
    // of JSON, so '"abc"' keeps its marks.
    expect([assetTask, pointTask, assetForm].map((profile) => fieldOf(item, profile).value)).toEqual([task, point, asset])
  })

  test('photos are read from texts or records, and sent with all that is known about them', () => {
    const value = ['http://a/1.png', { url: 'http://a/2.png', title: '裂缝.png', size: 9, md5: 'f' }, { path: 'http://a/3.png' }]
    // assetTask looks for an address under url only, so the record with path is dropped. The plain
    // address has no title and is named by its position.
    const photos = fieldOf({ type: 'image', value })
    expect((photos.value as { name: string }[]).map(({ name }) => name)).toEqual(['附件1', '裂缝.png'])
    // The comparison is between texts, so the order of the keys counts, too. Members that a photo
    // lacks, such as the size of the first one, must not appear at all.
    expect(serializeFieldValue(photos, photos.value, assetTask)).toBe(
      '[{"title":"附件1","url":"http://a/1.png"},{"size":9,"title":"裂缝.png","url":"http://a/2.png","md5":"f"}]',
    )
    expect(fieldOf({ type: 'image', value }, pointTask).value).toHaveLength(3)
    const text = { type: 'image', value: 'http://a/1.png, http://a/2.png' }
    // Only assetForm splits a text that isn't JSON into addresses. Under assetTask the same text
    // gives no photos.
    expect([assetTask, assetForm].map((profile) => (fieldOf(text, profile).value as []).length)).toEqual([0, 2])
  })

  // Column X can be named in stored cells by its code or by its key "size". Only X is required,
  // not the table itself.
  const table: SupervisionFormItem = {
    type: 'detail',
    options: { minRows: 2 },
    children: [
      { code: 'X', type: 'number', options: { key: 'size', required: true } },
      { code: 'Y', type: 'checkbox', options: { options } },
    ],
  }

  // Rows are filled up to minRows, so nothing stored gives two empty rows and one record gets one
  // more. In the last case two rows are already there, so the third comes from the empty list and
  // not from filling up. The cell of the unknown column Z doesn't disturb its row.
  test.each<[name: string, value: unknown, rows: [x: string, y: string[]][]]>([
    [
      'nothing',
      undefined,
      [
        ['', []],
        ['', []],
      ],
    ],
    [
      'one record of columns',
      '{"X":5,"Y":"a"}',
      [
        ['5', ['a']],
        ['', []],
      ],
    ],
    [
      'lists of cells',
      [
        [
          { formItemCode: 'X', fieldValue: '1' },
          { formItemCode: 'Z', fieldValue: '9' },
        ],
        { formItemDataList: [{ code: 'size', value: 2 }] },
        [],
      ],
      [
        ['1', []],
        ['2', []],
        ['', []],
      ],
    ],
  ])('a table that is read from %s', (_name, value, rows) => {
    const read = fieldOf({ ...table, value }).value as DetailRow[]
    expect(read.map(({ X, Y }) => [X, Y])).toEqual(rows)
    // Rows that were added to reach minRows need ids of their own, too; a shared id would make the
    // set smaller than the list.
    expect(new Set(read.map(({ _uuid }) => _uuid)).size).toBe(rows.length)
  })

  test('a table is sent without empty cells and rows, and its columns are required in every row', () => {
    // Each row lacks one cell: the first has no Y, the second no X. Both are kept, as neither is
    // empty.
    const field = fieldOf({ ...table, value: [{ X: 1 }, { Y: ['b'] }] })
    expect(JSON.parse(serializeFieldValue(field, field.value, assetTask)!)).toEqual([
      [{ formItemCode: 'X', fieldValue: '1', status: 2 }],
      [{ formItemCode: 'Y', fieldValue: '["b"]', status: 2 }],
    ])
    // X is empty in the second row and has no title. assetTask then says "该项", while pointTask
    // falls back to the title of the table, "项".
    expect(missingValue([field], valuesOf([field]), assetTask)).toBe('该项必填')
    expect(missingValue([field], valuesOf([field]), pointTask)).toBe('项必填')
  })

  test.each([assetTask, pointTask, reportForm])('a read-only table has no missing values (%#)', (profile) => {
    // These options replace those of the table, so minRows is gone. X is still required and empty
    // in the stored row; the read-only setting of the table must silence it, also in reportForm,
    // which asks for tables before their columns.
    const field = fieldOf({ ...table, options: { required: true, disabled: true }, value: [{ Y: ['b'] }] }, profile)
    expect(missingValue([field], valuesOf([field]), profile)).toBeUndefined()
  })
})

// Zero stars, an empty list and a text of blanks all count as missing. Without a title the name
// depends on the type: a radio is a select and gives "请选择", an input has no entry of its own and
// gives "请填写".
test.each<[item: SupervisionFormItem, said: string | undefined]>([
  [{ title: '裂缝长度', type: 'number' }, '裂缝长度必填'],
  [{ title: '', type: 'rate', value: 0 }, '请评分必填'],
  [{ title: '', type: 'image', value: [] }, '请上传必填'],
  [{ title: '', type: 'radio' }, '请选择必填'],
  [{ title: '', type: 'input', value: '  ' }, '请填写必填'],
  [{ title: '只读', type: 'input', options: { required: true, disabled: true } }, undefined],
  [{ title: '有', type: 'input', value: '值' }, undefined],
])('the message for a required %j: %s', (item, said) => {
  const fields = [fieldOf({ options: { required: true }, ...item })]
  expect(missingValue(fields, valuesOf(fields), assetTask)).toBe(said)
})

describe('findings', () => {
  // One matching group is enough, but all conditions within it must hold. 59 meets the first
  // group, and 95 the second. 60 meets neither: it isn't below 60, and it passes "<= 100" but
  // fails ">= 90".
  const groups = [
    { conditions: [{ op: '<', value: 60 }] },
    {
      conditions: [
        { op: '>=', value: '90' },
        { op: '<=', value: 100 },
      ],
    },
  ]
  // With judgeType 3 the rule in config decides and the switch doesn't. The type may also stand
  // inside config, where it wins over the outer one, as the case with 1 outside and 3 inside
  // shows.
  const byRule = (config: object) => ({ judgeType: '3', config })

  // No answer is no finding: an empty number isn't taken as 0, which would be below 60, and zero
  // stars don't meet "<= 2". A limit of null or a group without conditions matches nothing. In a
  // table, one cell is enough: 70 is fine, but 1 makes the table a finding.
  test.each<[item: SupervisionFormItem, task: boolean, point?: boolean]>([
    [{ type: 'number', rectifyConfig: byRule({ conditionGroups: groups }), value: 59 }, true],
    [{ type: 'number', rectifyConfig: byRule({ conditionGroups: groups }), value: 60 }, false],
    [{ type: 'number', rectifyConfig: byRule({ conditionGroups: groups }), value: 95 }, true],
    [{ type: 'number', rectifyConfig: byRule({ conditionGroups: groups }), value: '' }, false],
    [
      { type: 'number', rectifyConfig: byRule({ conditionGroups: [{ conditions: [{ value: null }] }, { conditions: [] }] }), value: -5 },
      false,
    ],
    [{ type: 'rate', rectifyConfig: byRule({ conditionGroups: [{ conditions: [{ op: '<=', value: 2 }] }] }), value: 0 }, false],
    [{ type: 'rate', rectifyConfig: byRule({ conditionGroups: [{ conditions: [{ op: '<=', value: 2 }] }] }), value: 2 }, true],
    [{ ...choice('radio'), rectifyConfig: byRule({ autoOptionValues: 'b,c' }), value: 'c' }, true],
    [{ ...choice('radio'), rectifyConfig: byRule({ autoOptionValue: 'a', autoOptionValues: 'b,c' }), value: 'a' }, false, true],
    [{ ...choice('radio'), rectifyConfig: { judgeType: 1, config: { judgeType: '3', autoOptionValues: 'b,c' } }, value: 'c' }, true],
    [{ ...choice('checkbox'), rectifyConfig: byRule({ autoOptionValue: 'a', autoOptionValues: 'b,c' }), value: 'a' }, false],
    [{ ...choice('checkbox'), rectifyConfig: byRule({ autoOptionValues: '["b"]' }), value: 'b' }, false, true],
    [
      {
        type: 'detail',
        children: [{ code: 'X', type: 'number', rectifyConfig: byRule({ conditionGroups: groups }) }],
        value: [{ X: 70 }, { X: 1 }],
      },
      true,
    ],
    [{ rectifyConfig: { judgeType: 2 }, latestCheckRecord: { status: 3 } }, true, false],
    [{ rectifyConfig: { judgeType: 2 }, latestCheckRecord: { status: 2 }, status: 3 }, false],
    [{ rectifyConfig: { judgeType: 2 }, latestCheckRecord: { status: 0 }, status: 'needRectify' }, true, false],
  ])('%j: %s', (item, task, point = task) => {
    // Only pointTask uses autoOptionValue, and only for a single choice, so "a" is a finding there
    // but not under assetTask. Only pointTask reads autoOptionValues as JSON; assetTask splits
    // '["b"]' as plain text and never finds "b".
    const found = [assetTask, pointTask].map((profile) => {
      const field = fieldOf(item, profile)
      // With no switch touched, the last check decides under assetTask. Its status 2 outweighs a
      // status 3 of the item itself, but 0 says nothing, so the item's own status counts.
      return needsRectify(field, { values: valuesOf([field]), switches: {} }, profile)
    })
    expect(found).toEqual([task, point])
  })

  test('a finding without a value is sent, also if it was taken back; hidden items are emptied, other empty items left out', () => {
    const empty = { type: 'checkbox', rectifyConfig: { judgeType: 2 } }
    const fields = fieldsOf([
      { code: '1', ...empty },
      { code: '2', ...empty },
      { code: '3', ...empty },
      { code: '4', value: '藏' },
      { code: '5', value: '有' },
    ])
    // wasOn remembers that a switch has been on. Item 2 must therefore be sent with status 2 to
    // take its finding back, while item 3 never had one and is left out. The numeric keys match
    // the codes, since property names are texts.
    const switches = { 1: { isOn: true, wasOn: true }, 2: { isOn: false, wasOn: true }, 3: { isOn: false, wasOn: false } }
    const form = { values: valuesOf(fields), switches, visibility: { visibleDimensionMap: {}, visibleItemMap: { 4: false } } }
    const sent = (profile: FormProfile) =>
      buildFormItemDataList(fields, form, profile).map(({ formItemCode, fieldValue, status }) => [formItemCode, fieldValue, status])
    expect(sent(assetTask)).toEqual([
      ['1', '[]', 3],
      ['2', '[]', 2],
      ['4', '', 2],
      ['5', '有', 2],
    ])
    // Without findings the same answer is still the fourth entry, but it carries no status.
    expect(sent({ ...assetTask, judges: false })[3]).toEqual(['5', '有', undefined])
  })

  // With judgeType 2 the inspector's switch decides. The items below differ in the status of the
  // last check: 3 is a finding, 2 is none, and 4 waits for another check.
  const bySwitch = { title: '墙面', rectifyConfig: { judgeType: 2 }, value: '渗水' }
  const found = { ...bySwitch, latestCheckRecord: { fieldValue: '渗水', status: 3 } }
  const inOrder = { ...bySwitch, latestCheckRecord: { fieldValue: '渗水', status: 2 } }
  const silent = { ...found, value: '' }
  const awaiting = { ...bySwitch, latestCheckRecord: { fieldValue: '渗水', status: 4 } }
  const table = { ...found, type: 'detail', value: '[{"X":"渗水"}]', children: [{ code: 'X' }] }
  const on = { isOn: true, wasOn: true }
  const offAgain = { isOn: false, wasOn: true }

  interface Reopened {
    item: SupervisionFormItem
    /** Item that the server returns right before the form is sent. */
    since?: SupervisionFormItem
    /**
     * Left out if the user never used the switch, which is not the same as a switch that was
     * turned off.
     */
    touched?: RectifySwitch
    hidden?: true
    /** This visit has already stored the dimension. */
    stored?: true
    /**
     * Defaults to pointTask, which doesn't turn on the switches of earlier findings, so the user
     * has to be asked about them.
     */
    at?: FormProfile
  }

  // isAsked tells whether the user must still decide on an old finding; sent is the value and
  // status as "value/status", or nothing if the field is left out. An untouched finding that was
  // there on opening goes out as 2 at a point, but one that appeared since goes out as 3, so that
  // it isn't wiped out unseen. A changed stored value, "渗水严重" instead of "渗水", also marks a new
  // finding, yet the user's own "渗水" is sent.
  test.each<[name: string, reopened: Reopened, isAsked: boolean, sent?: string]>([
    ['a finding whose switch the user has not touched', { item: found }, true, '渗水/2'],
    ['a finding that only the status of the item itself shows', { item: { ...bySwitch, status: 'NEED_RECTIFY' } }, true, '渗水/2'],
    ['a finding that was put right by the last check', { item: { ...inOrder, status: 3 } }, false, '渗水/2'],
    ['a finding that waits for another check', { item: awaiting }, true, '渗水/2'],
    ['a finding that waits for another check, without a value', { item: { ...awaiting, value: '' }, at: assetTask }, true, '/2'],
    ['a finding that waits for another check and is found again', { item: awaiting, touched: on, at: assetTask }, false, '渗水/3'],
    ['a finding that waited for another check until this visit', { item: awaiting, stored: true, at: assetTask }, false, '渗水/2'],
    ['a finding that was put right while its switch was on', { item: found, since: awaiting, at: assetTask }, false, '渗水/3'],
    ['an item without a status', { item: bySwitch }, false, '渗水/2'],
    ['a finding that the user confirms', { item: found, touched: on }, false, '渗水/3'],
    ['a finding whose switch the user has turned on and off', { item: found, touched: offAgain }, false, '渗水/2'],
    ['a hidden finding', { item: found, hidden: true }, false, '/2'],
    ['a finding at an item that a rule judges', { item: { ...found, rectifyConfig: byRule({}) } }, false, '渗水/2'],
    ['a table, which has no switch at a point', { item: table }, false, '[[{"formItemCode":"X","fieldValue":"渗水","status":2}]]/2'],
    ['a finding without a value', { item: silent }, true, '/2'],
    ['a finding without a value that the user confirms', { item: silent, touched: on }, false, '/3'],
    ['a new finding of a colleague', { item: inOrder, since: found }, false, '渗水/3'],
    ['a new finding of a colleague without a value', { item: { ...inOrder, value: '' }, since: silent }, false, '/3'],
    ['a new finding of a colleague whose switch the user has touched', { item: inOrder, since: found, touched: offAgain }, false, '渗水/2'],
    ['a new finding of a colleague in place of an older finding', { item: found, since: { ...found, value: '渗水严重' } }, true, '渗水/3'],
    ['a finding that a colleague has put right', { item: found, since: inOrder }, true, '渗水/2'],
    ['an asset, whose switch is on', { item: found, at: assetTask }, false, '渗水/3'],
    ['an asset without a value', { item: silent, at: assetTask }, false, '/3'],
    ['an asset without a value, switched off', { item: silent, touched: { isOn: false, wasOn: false }, at: assetTask }, false, '/2'],
    ['an asset without a value, judged by a rule', { item: { ...silent, rectifyConfig: byRule({}) }, at: assetTask }, false],
  ])('a form that is opened again: %s', (_name, { item, since = item, touched, hidden, stored = false, at = pointTask }, isAsked, sent) => {
    const load = (asked: SupervisionFormItem) =>
      normalizeTicketDimensions({ dimensionFormItemList: [{ code: 'D', formItemList: [{ code: 'F', ...asked }] }] }, at)
    const opened = load(item)
    // An untouched switch leaves F present but undefined, which must work like a missing entry.
    const form = {
      values: valuesOf(opened[0].fields),
      switches: { F: touched },
      visibility: { visibleDimensionMap: {}, visibleItemMap: { F: !hidden } },
    }
    // This looks at the form as it was opened, before the newer state is merged in. A finding that
    // waits for another check is no longer asked about once this visit has stored the dimension.
    expect(untouchedFindings(opened[0].fields, form, () => stored)).toHaveLength(isAsked ? 1 : 0)
    // The newer state comes first, then the fields that the user has seen; comparing the two tells
    // a colleague's finding from one known on opening.
    const [again] = withNewFindings(load(since), opened)
    const [answer] = buildFormItemDataList(again!.fields, form, at)
    expect(answer && `${answer.fieldValue}/${answer.status}`).toBe(sent)
    // If the request fails, the next tap still knows whose finding it is.
    expect(buildFormItemDataList(withNewFindings(load(since), [again!])[0].fields, form, at)).toEqual([answer].filter(Boolean))
  })

  test('a dimension is pending until its required fields are filled in', () => {
    const item = { code: '1', type: 'number', rectifyConfig: byRule({ conditionGroups: groups }) }
    const status = (...items: SupervisionFormItem[]) => {
      const fields = fieldsOf(items)
      return computeDimensionRuntimeStatus(fields, { ...shown, values: valuesOf(fields) }, assetTask)
    }
    // An unanswered item leaves the dimension pending even if it isn't required, and so does a
    // dimension without items.
    expect([status(), status(item), status({ ...item, value: 1 }), status({ ...item, value: 70 })]).toEqual([
      'pending',
      'pending',
      'rectify',
      'normal',
    ])
    // The value 1 is a finding, but the missing required item 2 comes first, so the result isn't
    // "rectify" yet.
    expect(status({ ...item, value: 1 }, { code: '2', options: { required: true } })).toBe('pending')
  })
})

test('the values of an asset come from its own reader, and a new asset begins empty', () => {
  const ticket = { dimensionFormItemList: [{ code: 'D', formItemList: [{ code: 'F', value: '表单自带' }] }] }
  // A reader that returns undefined gives an empty field and doesn't fall back to the value in the
  // ticket.
  expect(
    [storedInTicket, () => undefined, () => '已存'].map((read) => normalizeTicketDimensions(ticket, assetForm, read)[0].fields[0].value),
  ).toEqual(['表单自带', '', '已存'])
})
