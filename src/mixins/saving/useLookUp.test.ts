// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { ask } from '@/runtime'
import { settle, waiting } from '@/runtime/testing/openPage'
import { type Attempt, cannotTell, createSendOnce, notSent } from './attempts'
import { agrees, useLookUp } from './useLookUp'

vi.mock('@/runtime', async (load) => ({ ...(await load<object>()), ask: vi.fn() }))

interface Visit {
  code: string
  remark: string
}

/** `line`: the list loads only after this promise. */
const lookUpAmong = (visits: Visit[], line?: Promise<void>) =>
  useLookUp<Visit, { remark: string }>(
    async () => {
      await line
      return [...visits]
    },
    ({ code }) => code,
  )

/** Returns the arguments of a look-up for an attempt that was sent after the list had loaded. */
const attempt = <Sent>(sent: Sent, ...earlier: Attempt<Sent>[]): [Sent, Attempt<Sent>] => [
  sent,
  { typed: sent, sent, isPending: true, earlier, since: Infinity },
]

test('the record of the first attempt is not taken for that of the second, though the list does not show the difference', async () => {
  const visits: Visit[] = [{ code: 'V1', remark: '出租' }]
  const lookUp = useLookUp<Visit, { remark: string; returnsAt?: string }>(
    async () => [...visits],
    ({ code }) => code,
  )
  const first = attempt<{ remark: string; returnsAt?: string }>({ remark: '出租' })
  const second = attempt({ ...first[0], returnsAt: '10:00' }, first[1])
  await settle()
  expect(await lookUp(...first)).toBeUndefined()
  visits.push({ code: 'V2', remark: '出租' })
  expect(await lookUp(...first)).toMatchObject({ code: 'V2' })
  expect(await lookUp(...second)).toBeUndefined()
  visits.push({ code: 'V3', remark: '出租' })
  expect(await lookUp(...second)).toMatchObject({ code: 'V3' })
  expect(await lookUp(...first)).toMatchObject({ code: 'V2' })
})

test('a corrected record counts as the record of the correction', async () => {
  const visits: Visit[] = []
  const lookUp = lookUpAmong(visits)
  const first = attempt({ remark: '出租' })
  await settle()
  visits.push({ code: 'V1', remark: '出租' })
  await lookUp(...first)
  visits[0] = { code: 'V1', remark: '自住' }
  expect(await lookUp(...attempt({ remark: '自住' }, first[1]))).toMatchObject({ code: 'V1' })
})

test('a record of the first attempt that arrives late leaves no doubt: the second attempt has no record', async () => {
  const visits: Visit[] = []
  const lookUp = lookUpAmong(visits)
  const [, first] = attempt({ remark: '出租' })
  await settle()
  visits.push({ code: 'V1', remark: '出租' })
  expect(await lookUp(...attempt({ remark: '自住' }, first))).toBeUndefined()
})

test('the look-up can not tell if a colleague may have edited the record', async () => {
  const visits: Visit[] = []
  const lookUp = lookUpAmong(visits)
  const sent = attempt({ remark: '出租' })
  await settle()
  expect(await lookUp(...sent)).toBeUndefined()
  visits.push({ code: 'V1', remark: '出租，同事已联系' })
  await expect(lookUp(...sent)).rejects.toBe(cannotTell)
})

test('a record that a closed page was still sending is not taken for the same content, entered next', async () => {
  const visits: Visit[] = []
  const line = waiting<void>()
  const left = createSendOnce()({ remark: '出租' }, { call: () => line.promise })
  const lookUp = lookUpAmong(visits)
  await settle()
  visits.push({ code: 'V1', remark: '出租' })
  line.answer()
  await left
  await expect(lookUp(...attempt({ remark: '出租' }))).rejects.toBe(cannotTell)
})

test.each([
  ['a new form', [], '出租', true],
  ['a form that knows the lost attempts of the last form', [{ remark: '自住' }], '出租', true],
  ['the list has no such record, so nothing has arrived', [], '自住', false],
])('the list came only after the first attempt: %s', async (_what, before, listed, isAsked) => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  const line = waiting<void>()
  const lookUp = lookUpAmong([{ code: 'V1', remark: listed }], line.promise)
  const lost = { __isNetworkError: true }
  const call = vi.fn(async () => {
    vi.advanceTimersByTime(1)
    line.answer()
    throw lost
  })
  const sendOnce = createSendOnce(before)
  // The attempt of the last form never arrived.
  async function tap() {
    // Each tap comes a second after the last response.
    await vi.advanceTimersByTimeAsync(1000)
    return sendOnce({ remark: '出租' }, { call, findOutcome: async (sent, tried) => (tried.since ? lookUp(sent, tried) : undefined) })
  }

  await expect(tap()).rejects.toBe(lost)
  vi.mocked(ask).mockReset().mockResolvedValueOnce('confirm').mockResolvedValueOnce('cancel')
  await expect(tap()).rejects.toBe(lost)
  await expect(tap()).rejects.toBe(isAsked ? notSent : lost)
  expect([vi.mocked(ask).mock.calls.length, call.mock.calls.length]).toEqual(isAsked ? [2, 2] : [0, 3])
  vi.useRealTimers()
})

test('a tap right after a lost response sends no second record, though the server lists the first one only after a moment', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  const visits: Visit[] = []
  const findOutcome = lookUpAmong(visits)
  await vi.advanceTimersByTimeAsync(1)
  const lost = { __isNetworkError: true }
  const call = vi.fn(async () => {
    setTimeout(() => visits.push({ code: 'V1', remark: '出租' }), 900)
    throw lost
  })
  const sendOnce = createSendOnce()
  const tap = () => sendOnce({ remark: '出租' }, { call, findOutcome })
  await expect(tap()).rejects.toBe(lost)
  const second = tap()
  await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  expect(await second).toMatchObject({ code: 'V1' })
  expect(call).toHaveBeenCalledOnce()
})

test.each([
  [{ images: null, rooms: 3 }, true],
  [{ images: ['/1.png'], rooms: 3 }, false],
  [{ images: [], rooms: 4 }, false],
  [{ rooms: '3' }, true],
])('a record %o is compared by the fields that it has', (record, isSame) => {
  expect(agrees(record, { images: [], rooms: 3 })).toBe(isSame)
})
