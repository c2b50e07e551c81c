/*
 * Checks how a form takes in a newly loaded record without losing what the user has typed, for
 * plain fields, groups, keyed lists, comma-separated texts and long texts. Many cases go through
 * `merged`, which wraps the values in a form with one field, moves the base forward with
 * `withShown` for saves whose response got lost, and then lets `mergeLoaded` write into the form.
 * A value that differs from this base counts as the user's edit, so a wrong base would drop or
 * revive data. The last test uses `createOwnWork`, which keeps the base itself between two loads.
 */
import { expect, test } from 'vitest'
import { mergeLoaded, type MergeRules, withShown } from './mergeLoaded'
import { createOwnWork } from './ownWork'

type Edit<Value> = [typed: Value, from: Value]

/** Returns the only field of a form after a merge with the server's record. `sent`: edits that were sent without a response. */
function merged<Value>(
  mine: Value,
  base: Value,
  theirs: Value,
  rule?: MergeRules<{ field: Value }>['field'],
  ...sent: Edit<Value>[]
): Value {
  const form = { field: mine }
  const mergeRules = { field: rule } as MergeRules<{ field: Value }>
  // Edits are applied in the order sent, each to the base left by the one before. The result
  // contains what the server shows of them, so a difference from `mine` means a change made since.
  const shown = sent.reduce(
    (known, [typed, from]) => withShown(known, { field: theirs }, { typed: { field: typed }, from: { field: from } }, { mergeRules }),
    { field: base },
  )
  mergeLoaded(form, shown, { field: theirs }, { mergeRules })
  return form.field
}

test('a late response does not overwrite edited fields', () => {
  const form = { name: '', phones: [] as string[], floors: 0 }
  const base = { name: '', phones: [] as string[], floors: 0 }
  mergeLoaded(form, base, { name: '三期', phones: ['1'], floors: 6 })
  form.phones.push('2')
  // The first merge has also moved `base` forward: otherwise '三期' would look typed and would keep
  // '四期' out. Without a rule, the edited list stays whole and '3' isn't merged in.
  mergeLoaded(form, base, { name: '四期', phones: ['3'], floors: 7 })
  expect(form).toEqual({ name: '四期', phones: ['1', '2'], floors: 7 })
})

test('a group that is as on the server stays the same object, since an open picker may be about to write into it', () => {
  const notice = { place: '', startDate: '2027-06-16' }
  const form = { notice }
  mergeLoaded(form, { notice: { ...notice } }, { notice: { startDate: '2027-06-16', place: '' } })
  expect(form.notice).toBe(notice)
  mergeLoaded(form, { notice: { ...notice } }, { notice: { startDate: '2027-06-17', place: '' } })
  expect(form.notice).toEqual({ place: '', startDate: '2027-06-17' })
})

test('in a list that several people fill, the edits of both sides stay', () => {
  const entry = (code: string, note = '') => ({ code, note })
  const base = [entry('甲'), entry('乙'), entry('丙'), entry('丁')]
  const mine = [entry('甲', '改'), entry('丙'), entry('丁'), entry('新')]
  const theirs = [entry('甲'), entry('乙'), entry('丙', '同事'), entry('同事的')]
  // The user removed 乙 and a colleague 丁, so both are out. The colleague's new entry comes before
  // the user's own.
  expect(merged(mine, base, theirs, ({ code }) => code)).toEqual([entry('甲', '改'), entry('丙', '同事'), entry('同事的'), entry('新')])
})

test('codes that a picker returns as text are the same as the numbers of the server', () => {
  // The user has removed 2, and a colleague 3.
  expect(merged<(number | string)[]>(['1', '3'], [1, 2, 3], [1, 2], (code) => code)).toEqual([1])
})

test('an entry without a code keeps its place when it is rewritten', () => {
  // The text is its own key here, so a rewrite looks like one entry deleted and another added. It
  // still has to stand first, with 三 added at the end.
  expect(merged(['一改', '二'], ['一', '二'], ['一', '二', '三'], (text) => text)).toEqual(['一改', '二', '三'])
})

test('a rewritten last entry does not move behind new entries of colleagues', () => {
  const rule = (text: string) => text
  expect(merged(['一', '二改', '新'], ['一', '二'], ['一', '二', '三'], rule)).toEqual(['一', '二改', '三', '新'])
  // A colleague has added 一改 too, so it appears once, at the colleague's place, and the old 一 that
  // the user rewrote is dropped.
  expect(merged(['一改', '二'], ['一', '二'], ['零', '一改', '一', '二'], rule)).toEqual(['零', '一改', '二'])
})

test.each([
  ['once more', ['一再改', '二'], [['一改', '二']]],
  ['back', ['一', '二'], [['一改', '二']]],
  [
    'after two lost responses',
    ['一再改', '二'],
    [
      ['一改', '二'],
      ['一误', '二'],
    ],
  ],
])('an entry that is rewritten %s after a save without a response keeps its place', (_, mine, sent) => {
  const base = ['一', '二']
  const edits = sent.map((attempt): Edit<string[]> => [attempt, base])
  // The server shows 一改 from the lost save, so this is the version that `mine` rewrites. Compared
  // with the plain base, it would count as a colleague's edit. In the last case 一误 never arrived
  // and changes nothing.
  expect(merged(mine, base, ['一改', '二', '三'], (text) => text, ...edits)).toEqual([...mine, '三'])
})

test('an entry with a `madeOf` list keeps what each side has added to this list, and goes when the list is empty', () => {
  const member = (...roles: string[]) => [{ phone: '1', roles }]
  const rule = { keyOf: ({ phone }: { phone: string }) => phone, fields: { roles: (role: string) => role }, madeOf: 'roles' as const }
  // The colleague deleted the entry, but the user had added 丙 to it, so it survives with 丙 alone.
  expect(merged(member('甲', '乙', '丙'), member('甲', '乙'), [], rule)).toEqual(member('丙'))
  expect(merged(member('甲'), member('甲', '乙'), [], rule)).toEqual([])
  // The lost save created 误加, and the user has since taken it back. The colleague's role keeps the
  // entry alive.
  expect(merged([], [], member('误加', '同事加的'), rule, [member('误加'), []])).toEqual(member('同事加的'))
  // The lost save had removed the entry and the user has put it back, so the server's empty list
  // mustn't win.
  expect(merged(member('甲'), member('甲'), [], rule, [[], member('甲')])).toEqual(member('甲'))
  expect(merged([], [], [], rule, [member('误加'), []])).toEqual([])
  expect(merged(member('甲'), [], [], rule)).toEqual(member('甲'))
})

test('entries with the same key are all kept', () => {
  const titled = ({ title }: { title: string }) => title
  const entry = (title: string, content: string) => ({ title, content })
  const base = [entry('', '一'), entry('', '二')]
  // Both entries have the key '', so the key can't tell which one was edited. The edit must stay
  // on the second.
  expect(merged([entry('', '一'), entry('', '二改')], base, [...base, entry('同事的', '三')], titled)).toEqual([
    entry('', '一'),
    entry('', '二改'),
    entry('同事的', '三'),
  ])
})

test('two people can edit parts of the same entry', () => {
  const rights = (add: boolean, update: boolean) => [{ code: '投票', name: '', parts: { add, update } }]
  const rule = { keyOf: ({ code }: { code: string }) => code, fields: { parts: 'fields' as const }, given: true as const }
  const one = merged(rights(true, false), rights(false, false), [...rights(false, true), { ...rights(false, false)[0], code: '新' }], rule)
  expect(one).toEqual([...rights(true, true), { ...rights(false, false)[0], code: '新' }])
  // A colleague has cleared a text of the entry.
  const named = (add: boolean, name?: string) => [{ code: '投票', name, parts: { add, update: false } }]
  expect(merged(named(true, '旧'), named(false, '旧'), named(false), rule)).toEqual(named(true))
  // The set of entries is fixed by the server.
  expect(merged(rights(true, false), rights(false, false), [], rule)).toEqual([])
  // With `given`, an entry missing in the form isn't a deletion, and the server's version comes
  // in.
  expect(merged([], rights(false, false), rights(false, true), rule)).toEqual(rights(false, true))
})

test('a text with entries between commas is merged like a list, and stays as typed if no colleague has edited it', () => {
  // The user removed 1 and added 3, the colleague added 4. The merged text is written without the
  // typed blanks and the trailing comma.
  expect(merged('2, 3,', '1,2', '1,2,4', ',')).toBe('2,4,3')
  expect(merged('2, 3,', '1,2', '1,2', ',')).toBe('2, 3,')
  expect(merged('3', '1,2', '', ',')).toBe('3')
})

test('with the rule "fields", only the edited fields of a group stay', () => {
  const notice = (date: string, place: string) => ({ date, place })
  expect(merged(notice('5-1', '东门'), notice('5-1', ''), notice('5-2', '西门'), 'fields')).toEqual(notice('5-2', '东门'))
})

test('an amount keeps the unit that it was typed for', () => {
  const form = { amount: '200', unit: '天', isOpen: true }
  const together: (keyof typeof form)[][] = [['amount', 'unit']]
  // The user changed just the amount. Merged apart, the result would be 200 小时, which nobody
  // entered.
  mergeLoaded(form, { amount: '180', unit: '天', isOpen: true }, { amount: '20', unit: '小时', isOpen: false }, { together })
  expect(form).toEqual({ amount: '200', unit: '天', isOpen: false })
})

test("after the user has set an amount back, a colleague's amount stays, even if half of it agrees with a pending save", () => {
  const merging = { together: [['amount', 'unit']] as ('amount' | 'unit')[][] }
  const from = { amount: '180', unit: '天' }
  const theirs = { amount: '200', unit: '小时' }
  const form = { ...from }
  // The server shows 200 小时, and the lost save was 200 天. If the amount alone were taken as shown,
  // the base would become 200, and the user's 180 would count as an edit that overwrites the
  // colleague's amount.
  mergeLoaded(form, withShown(from, theirs, { typed: { amount: '200', unit: '天' }, from }, merging), theirs, merging)
  expect(form).toEqual(theirs)
})

test("data of a pending save counts as the user's own, and can be taken back", () => {
  // The server shows the 1800 of the lost save, so the base becomes 1800 and the restored 180
  // counts as an edit. With 180 as the base, the form would take 1800.
  expect(merged('180', '180', '1800', undefined, ['1800', '180'])).toBe('180')
  const [mine, stored] = [['甲'], ['甲', '误加', '同事加的']]
  expect(merged(mine, mine, stored, (name) => name, [['甲', '误加'], ['甲']])).toEqual(['甲', '同事加的'])
})

/** Returns the text with line breaks instead of "/". */
const written = (text: string) => text.split('/').join('\n')
const lineMerge = (mine: string, base: string, theirs: string, rule: 'lines' | 'new lines' = 'lines', ...sent: Edit<string>[]) => {
  const edits = sent.map(([typed, from]): Edit<string> => [written(typed), written(from)])
  return merged(written(mine), written(base), written(theirs), rule, ...edits)
    .split('\n')
    .join('/')
}

// A colleague's new line goes below the line it follows on the server, and above the user's new
// line there: if 二 is rewritten as 我改 and as 他改, the text reads 一/他改/我改/三. A colleague's deletion
// removes an untouched line, but not one that the user has rewritten.
test.each([
  ['both have added a line below the same line', '一/我的', '一', '一/同事的', '一/同事的/我的'],
  ['the text was empty before', '我的', '', '同事的', '同事的/我的'],
  ["the colleague's line follows a line that the user has rewritten", '一/二改', '一/二', '一/二/同事的', '一/二改/同事的'],
  ["the colleague's lines follow a line that the user has deleted", '一', '一/二', '一/二/同事的/更多', '一/同事的/更多'],
  ['the colleague has deleted a line', '一/二/我的', '一/二', '二', '二/我的'],
  ['the colleague has rewritten a line', '一/二/我的', '一/二', '一改/二', '一改/二/我的'],
  ['both have rewritten the same line', '一/我改/三', '一/二/三', '一/他改/三', '一/他改/我改/三'],
  ['both have added the same line', '一/同样', '一', '一/同样/同事的', '一/同样/同事的'],
  ['the colleague has deleted a line that the user has rewritten', '一/我改', '一/二', '一', '一/我改'],
  ['the user has emptied the text', '', '一/二', '一/二/同事的', '同事的'],
  ['both have written the same words at different places', '甲/好/乙', '甲/乙', '甲/乙/好', '甲/好/乙/好'],
  ['both have written the same words below different new lines', '甲/好/乙/好', '甲/好', '甲/好/丙/好', '甲/好/丙/好/乙/好'],
  ['both have added the same line, the user below a further new line', '一/插入/同样', '一', '一/同样/同事的', '一/插入/同样/同事的'],
  ['the server trims the lines and ends them differently', '一//二 /我的', '一//二', '一\r/二\r/同事的\r', '一//二 /同事的/我的'],
])('a long text that two people write keeps the lines of both if %s', (_what, mine, base, theirs, result) =>
  expect(lineMerge(mine, base, theirs)).toBe(result),
)

test.each([
  ['shows only once', '一/我的', '一/我的/同事的', '一/我的/同事的'],
  ['stays as the user has rewritten it since', '一/我的改', '一/我的/同事的', '一/我的改/同事的'],
  ['can be taken back', '一', '一/我的/同事的', '一/同事的'],
  ['is sent again if it never arrived', '一/我的', '一/同事的', '一/同事的/我的'],
])('a line of a pending save %s', (_what, mine, theirs, result) =>
  expect(lineMerge(mine, '一', theirs, 'lines', ['一/我的', '一'])).toBe(result),
)

// 一 was in the text before the pending edit, so its absence on the server means a deletion, even
// though the lines of that edit have arrived.
test('a line that a colleague has deleted after a lost response stays deleted', () =>
  expect(lineMerge('一/我的/更多', '一', '我的/更多', 'lines', ['一/我的/更多', '一'])).toBe('我的/更多'))

test("a colleague's line isn't taken for a line of a pending save that reads the same", () =>
  expect(lineMerge('甲/好/乙', '甲/乙', '甲/乙/好', 'lines', ['甲/好/乙', '甲/乙'])).toBe('甲/好/乙/好'))

// In the first row 一 stays although a colleague deleted it, and 二 doesn't return although the
// server still has it.
test.each([
  ['新/一', '一/二', '二/同事的', '新/一/同事的'],
  ['新/更新/最新', '一/二', '一/二/同事的', '新/更新/最新/同事的'],
  ['一/二', '一/二', '同事的', '同事的/一/二'],
])('a text that the app has written anew as %s keeps all its lines, and gains the new lines of colleagues', (mine, base, theirs, result) =>
  expect(lineMerge(mine, base, theirs, 'new lines')).toBe(result),
)

test('a text that the user is editing takes in the lines of colleagues only at the save', () => {
  const own = createOwnWork(
    { title: '旧', text: '一', members: [{ code: '甲', says: '好' }] },
    {
      mergeRules: { text: 'lines', members: { keyOf: ({ code }) => code, fields: { says: 'lines' } } },
    },
  )
  const form = { title: '旧', text: '一\n我的', members: [{ code: '甲', says: '好\n我的' }] }
  const theirs = {
    title: '新',
    text: '一\n同事的',
    members: [
      { code: '甲', says: '好\n同事的' },
      { code: '乙', says: '' },
    ],
  }
  own.take(form, theirs)
  expect(form).toEqual({
    title: '新',
    text: '一\n我的',
    members: [
      { code: '甲', says: '好\n我的' },
      { code: '乙', says: '' },
    ],
  })
  // The first call must not have counted the line 同事的 as known to the form, or here it would look
  // like a line that the user had deleted.
  own.take(form, theirs, true)
  expect(form).toMatchObject({ text: '一\n同事的\n我的', members: [{ says: '好\n同事的\n我的' }, {}] })
})
