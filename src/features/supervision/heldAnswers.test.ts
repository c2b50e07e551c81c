// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { normalizeTicketDimensions } from './formFields'
import type { DetailRow } from './formModel'
import { assetTask, reportForm } from './formProfiles'
import { createHeldAnswers, valuesOf } from './heldAnswers'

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

/** A form as it was opened, and what it holds with the remark shown or hidden. */
function openForm(remark = '') {
  const held = createHeldAnswers(assetTask)
  const dimensions = formWith(remark)
  const [dimension] = dimensions as [(typeof dimensions)[number]]
  const values = valuesOf(dimensions)
  held.begin(dimensions)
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

test('what was sent and then hidden elsewhere goes again, and once more when it is shown', () => {
  const { values, send, differs } = openForm()
  values.remark = '漏水'
  expect(differs(true)).toBe(true)
  send(true)
  expect([differs(true), differs(false)]).toEqual([false, true])
  send(false)
  expect([differs(false), differs(true)]).toEqual([false, true])
})

test('what rules hide of a form that nobody has touched is no change, nor is an empty field that they show', () => {
  expect(openForm('漏水').differs(false)).toBe(false)
  const { send, differs } = openForm()
  send(false)
  expect(differs(true)).toBe(false)
})

test('what colleagues have entered since counts where this user has typed nothing', async () => {
  const { held, values, differs } = openForm('漏水')
  values.remark = '漏水，已报修'
  await held.renew(async () => valuesOf(formWith('已修好', '东侧')), values, { ...values }, { isInDoubt: false })
  expect(values).toMatchObject({ remark: '漏水，已报修', place: '东侧' })
  expect(differs(true)).toBe(true)
})

test('photos that colleagues have added stay beside those of this user', async () => {
  const { held, values } = openForm()
  values.photos = [{ url: 'a.png' }]
  await held.renew(async () => valuesOf(formWith('', '', ['b.png'])), values, { ...values }, { isInDoubt: false })
  expect(values.photos).toMatchObject([{ url: 'b.png' }, { url: 'a.png' }])
})

test('a photo that was sent without an answer and taken back is gone, whatever else the form knows of it', async () => {
  const { held, values } = openForm()
  const attempt = { isInDoubt: true }
  values.photos = [{ url: 'a.png', name: 'IMG_1.png', size: 7 }]
  await held.renew(async () => valuesOf(formWith('')), values, { ...values }, attempt)
  values.photos = []
  const sent = { ...values }
  await held.renew(async () => valuesOf(formWith('', '', ['a.png', 'b.png'])), values, sent, { isInDoubt: true })
  expect(sent.photos).toMatchObject([{ url: 'b.png' }])
})

test('an answer that was hidden and emptied on the server survives the next load', async () => {
  const { held, values, send, differs } = openForm()
  values.remark = '漏水'
  send(false)
  await held.renew(async () => valuesOf(formWith('')), values, { ...values }, { isInDoubt: false })
  expect(values.remark).toBe('漏水')
  expect(differs(true)).toBe(true)
})

test.each<[name: string, typed: string[], stored: string[], rows: string[]]>([
  ['each adds one', ['甲', '乙'], ['甲', '丙'], ['甲', '丙', '乙']],
  ['each has written one anew', ['甲1'], ['甲2'], ['甲2', '甲1']],
  ['one was written anew, another added', ['乙'], ['甲', '丙'], ['乙', '丙']],
  ['some are alike', ['甲', '', ''], ['甲', '甲'], ['甲', '甲', '', '']],
  ['others have emptied the table', ['甲', '乙'], [], ['乙']],
  ['others have emptied it, and nothing was typed', ['甲'], [], ['']],
])('rows of a table: %s', async (_name, typed, stored, rows) => {
  const { held, values } = openForm()
  const [known] = values.rows as [DetailRow]
  values.rows = typed.map((cell, place) => (cell === '甲' ? known : { _uuid: `${place}`, cell }))
  const sent = { ...values }
  await held.renew(async () => valuesOf(formWith('', '', [], stored)), values, sent, { isInDoubt: false })
  const merged = values.rows as DetailRow[]
  expect(merged.map(({ cell }) => cell)).toEqual(rows)
  expect(new Set(merged.map(({ _uuid }) => _uuid)).size).toBe(rows.length)
  expect(sent.rows).toEqual(merged)
})

test('a row that has arrived without an answer is there once, and gone once it is taken back', async () => {
  const { held, values } = openForm()
  const [known] = values.rows as [DetailRow]
  const look = async (...stored: string[]) => {
    await held.renew(async () => valuesOf(formWith('', '', [], stored)), values, { ...values }, { isInDoubt: true })
    return (values.rows as DetailRow[]).map(({ cell }) => cell)
  }
  values.rows = [known, { _uuid: 'b', cell: '乙 ' }]
  expect(await look('甲')).toEqual(['甲', '乙 '])
  expect(await look('甲', '乙', '丙')).toEqual(['甲', '乙 ', '丙'])
  values.rows = (values.rows as DetailRow[]).filter(({ _uuid }) => _uuid !== 'b')
  expect(await look('甲', '乙', '丙')).toEqual(['甲', '丙'])
})

test('a new row that begins with the present time is no news when its form is loaded again later', async () => {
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
  vi.advanceTimersByTime(120_000)
  await held.renew(async () => valuesOf(load()), values, sent, { isInDoubt: false })
  vi.useRealTimers()
  for (const { rows } of [values, sent]) expect(rows).toEqual([expect.objectContaining({ time: '2027-06-16 09:30', cell: '楼顶' })])
})
