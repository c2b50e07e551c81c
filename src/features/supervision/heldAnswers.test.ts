// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { normalizeTicketDimensions } from './formFields'
import type { DetailRow } from './formModel'
import { assetTask, reportForm } from './formProfiles'
import { createHeldAnswers, valuesOf } from './heldAnswers'

/**
 * Builds the dimensions as a load from the server would deliver them, so a second call with other
 * arguments plays a later load that holds the edits of colleagues. Unless told otherwise, the
 * table has the single row 甲, which the row tests take as the common starting point.
 */
const formWith = (remark: string, place = '', photos: string[] = [], rows = ['甲']) =>
  normalizeTicketDimensions(
    {
      dimensionFormItemList: [
        {
          dimensionCode: 'A',
          formItemList: [
            { code: 'remark', type: 'input', value: remark },
            { code: 'place', type: 'input', value: place },
            { code: 'photos', type: 'image', value: JSON.stringify(photos.map((url) => ({ url }))) },
            { code: 'rows', type: 'detail', value: rows.map((cell) => ({ cell })), children: [{ code: 'cell', type: 'input' }] },
          ],
        },
      ],
    },
    assetTask,
  )

/** Opens a form. The argument of `send` and `differs` tells whether the remark is visible. */
function openForm(remark = '') {
  const held = createHeldAnswers(assetTask)
  const dimensions = formWith(remark)
  const [dimension] = dimensions as [(typeof dimensions)[number]]
  // `valuesOf` copies each value, and `begin` makes copies of its own. Typing into `values`
  // therefore can't change what `held` remembers as the server's state.
  const values = valuesOf(dimensions)
  held.begin(dimensions)
  // Passes on the live `values` object, so an edit made after `openForm` counts in the next `send`
  // or `differs`. The switches stay empty, so a difference can come only from values and
  // visibility.
  const holding = (isShown: boolean) => ({
    values,
    switches: {},
    visibility: { visibleDimensionMap: {}, visibleItemMap: { remark: isShown } },
  })
  return {
    held,
    values,
    send: (isShown: boolean) => held.noteSent(dimension, holding(isShown)),
    differs: (isShown: boolean) => held.differs(dimension, holding(isShown)),
  }
}

test('a sent value must be sent again once another field hides it, and once more when it is shown', () => {
  const { values, send, differs } = openForm()
  values.remark = '漏水'
  expect(differs(true)).toBe(true)
  send(true)
  // Once sent, the visible remark equals the remembered one. Hidden, it is compared with the
  // server instead, which still holds 漏水 and must be told to empty it.
  expect([differs(true), differs(false)]).toEqual([false, true])
  // Sending while the remark is hidden records '' as the server's value, though the form keeps 漏水.
  // That settles the hidden state and makes the shown state a change again.
  send(false)
  expect([differs(false), differs(true)]).toEqual([false, true])
})

test('in an untouched form, neither a field that rules hide nor an empty field that rules show is a change', () => {
  // The server holds 漏水 here, too, but a hidden value counts as a change only after this page has
  // sent the dimension.
  expect(openForm('漏水').differs(false)).toBe(false)
  const { send, differs } = openForm()
  // An empty value is noted as it is even while hidden, so showing the field later reveals no
  // difference.
  send(false)
  expect(differs(true)).toBe(false)
})

test('edits of colleagues count in fields that this user has not edited', async () => {
  const { held, values, differs } = openForm('漏水')
  values.remark = '漏水，已报修'
  // The remark was edited on both sides and the place only by the colleague. The typed remark
  // wins, the stored place is taken over, and the remark still has to be sent.
  await held.renew(async () => valuesOf(formWith('已修好', '东侧')), values, { ...values }, { isPending: false })
  expect(values).toMatchObject({ remark: '漏水，已报修', place: '东侧' })
  expect(differs(true)).toBe(true)
})

test('photos that colleagues have added stay beside the photos of this user', async () => {
  const { held, values } = openForm()
  values.photos = [{ url: 'a.png' }]
  await held.renew(async () => valuesOf(formWith('', '', ['b.png'])), values, { ...values }, { isPending: false })
  // The stored photos come first and the user's own follow. `toMatchObject` ignores further
  // members of a photo but not further photos.
  expect(values.photos).toMatchObject([{ url: 'b.png' }, { url: 'a.png' }])
})

test('a photo that was sent without a response and then removed is gone, whatever else the form knows about it', async () => {
  const { held, values } = openForm()
  const attempt = { isPending: true }
  // The name and size exist only in the form, while the server returns the bare address. Photos
  // are therefore compared by address alone; otherwise the returned a.png would pass for a
  // colleague's photo.
  values.photos = [{ url: 'a.png', name: 'IMG_1.png', size: 7 }]
  // In this load a.png hasn't arrived yet. The pending attempt is what lets the later load
  // recognise it as the user's own photo, now removed, while b.png is new.
  await held.renew(async () => valuesOf(formWith('')), values, { ...values }, attempt)
  values.photos = []
  const sent = { ...values }
  await held.renew(async () => valuesOf(formWith('', '', ['a.png', 'b.png'])), values, sent, { isPending: true })
  expect(sent.photos).toMatchObject([{ url: 'b.png' }])
})

test('a value that was hidden here and emptied on the server survives the next load', async () => {
  const { held, values, send, differs } = openForm()
  values.remark = '漏水'
  send(false)
  // The load returns '', which is what `send(false)` has noted, so it doesn't count as a
  // colleague's edit and can't overwrite the typed 漏水.
  await held.renew(async () => valuesOf(formWith('')), values, { ...values }, { isPending: false })
  expect(values.remark).toBe('漏水')
  expect(differs(true)).toBe(true)
})

// Each case starts from the stored row 甲 and lists what the user typed, what the server holds by
// then, and the merged rows. In the last two cases the emptied table is loaded with a blank row:
// beside 乙 it is dropped, but without any other row it stays, because the table would have too few
// rows.
test.each<[name: string, typed: string[], stored: string[], rows: string[]]>([
  ['the user and a colleague each add a row', ['甲', '乙'], ['甲', '丙'], ['甲', '丙', '乙']],
  ['the user and a colleague have both edited the same row', ['甲1'], ['甲2'], ['甲2', '甲1']],
  ['the user has edited a row, and a colleague has added another row', ['乙'], ['甲', '丙'], ['乙', '丙']],
  ['some rows are equal', ['甲', '', ''], ['甲', '甲'], ['甲', '甲', '', '']],
  ['a colleague has emptied the table', ['甲', '乙'], [], ['乙']],
  ['a colleague has emptied the table, and the user has typed nothing', ['甲'], [], ['']],
])('rows of a table: %s', async (_name, typed, stored, rows) => {
  const { held, values } = openForm()
  const [known] = values.rows as [DetailRow]
  // 甲 keeps the id of the opened row and so counts as untouched; any other text gets a new id from
  // its place. An edited row is thus recognised by its cells and place, not by its id.
  values.rows = typed.map((cell, place) => (cell === '甲' ? known : { _uuid: `${place}`, cell }))
  const sent = { ...values }
  await held.renew(async () => valuesOf(formWith('', '', [], stored)), values, sent, { isPending: false })
  const merged = values.rows as DetailRow[]
  expect(merged.map(({ cell }) => cell)).toEqual(rows)
  // Equal cells must not lead to equal ids: in the case with ['甲', '甲', '', ''] there are still
  // four separate rows.
  expect(new Set(merged.map(({ _uuid }) => _uuid)).size).toBe(rows.length)
  // `renew` changes both objects it is given, and the values to send must end up with the same
  // rows and ids as the form.
  expect(sent.rows).toEqual(merged)
})

test('a row whose response got lost appears once, and is gone once the user deletes it', async () => {
  const { held, values } = openForm()
  const [known] = values.rows as [DetailRow]
  const look = async (...stored: string[]) => {
    await held.renew(async () => valuesOf(formWith('', '', [], stored)), values, { ...values }, { isPending: true })
    return (values.rows as DetailRow[]).map(({ cell }) => cell)
  }
  // The space after 乙 is deliberate: cells are trimmed before they are compared, so the stored 乙
  // is found to be this row, and the form keeps the text as typed.
  values.rows = [known, { _uuid: 'b', cell: '乙 ' }]
  expect(await look('甲')).toEqual(['甲', '乙 '])
  expect(await look('甲', '乙', '丙')).toEqual(['甲', '乙 ', '丙'])
  values.rows = (values.rows as DetailRow[]).filter(({ _uuid }) => _uuid !== 'b')
  // The server still returns 乙, but it is known as the user's own row, so its absence from the
  // form is a deletion. 丙 came from a colleague and stays.
  expect(await look('甲', '乙', '丙')).toEqual(['甲', '丙'])
})

test('a blank row with the present time does not count as new when the form is loaded again later', async () => {
  // The clock must stand still before the first load, because the blank row takes its time from
  // it. Months count from 0, so 5 is June.
  vi.useFakeTimers({ now: new Date(2027, 5, 16, 9, 30) })
  const children = [
    { code: 'time', type: 'datetime' },
    { code: 'cell', type: 'input' },
  ]
  const load = () =>
    normalizeTicketDimensions(
      { dimensionFormItemList: [{ dimensionCode: 'A', formItemList: [{ code: 'rows', type: 'detail', children }] }] },
      reportForm,
    )
  const held = createHeldAnswers(reportForm)
  const opened = load()
  held.begin(opened)
  const values = valuesOf(opened)
  values.rows = (values.rows as DetailRow[]).map((row) => ({ ...row, cell: '楼顶' }))
  const sent = { ...values }
  // Two minutes later a fresh blank row says 09:32 instead of 09:30. It differs from the
  // remembered row and is dropped only because it equals a blank row created at that moment.
  vi.advanceTimersByTime(120_000)
  await held.renew(async () => valuesOf(load()), values, sent, { isPending: false })
  vi.useRealTimers()
  for (const { rows } of [values, sent]) expect(rows).toEqual([expect.objectContaining({ time: '2027-06-16 09:30', cell: '楼顶' })])
})
