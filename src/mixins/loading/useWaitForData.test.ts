// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { navigateBack, useIsCovered } from '@/runtime'
import { openPage } from '@/runtime/testing/openPage'
import { usePartData } from './usePartData'
import { useWaitForData } from './useWaitForData'

/** End of a request, and the seconds until then. */
type Request = ['arrives' | 'gets lost' | 'is refused', after: number] | ['hangs']

const run = (request: Request) =>
  new Promise<{ data: string }>((resolve, reject) => {
    const [end, after = 0] = request
    if (end === 'hangs') return
    const settle = {
      arrives: () => resolve({ data: 'houses' }),
      'gets lost': () => reject({ __isNetworkError: true }),
      'is refused': () => reject({ code: '2001', msg: '服务繁忙' }),
    }[end]
    setTimeout(settle, after * 1000)
  })

/** Opens a page that loads its data by these requests, one after the other. A further request would get a response at once. */
const openWith = (requests: Request[]) =>
  openPage(() => {
    const fetchData = vi.fn(() => run(requests[fetchData.mock.calls.length - 1] ?? ['arrives', 0]))
    const part = usePartData(fetchData, () => undefined)
    return { fetchData, part, waitFor: useWaitForData(), isCovered: useIsCovered() }
  })

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], shouldAdvanceTime: true }))
afterEach(() => void vi.useRealTimers())

test.each<[requests: Request[], hasResponse: boolean, seconds: number]>([
  [[['arrives', 5]], true, 5],
  [[['is refused', 5]], true, 5],
  [
    [
      ['gets lost', 5],
      ['arrives', 3],
    ],
    true,
    8,
  ],
  [
    [
      ['gets lost', 5],
      ['gets lost', 3],
    ],
    false,
    8,
  ],
  [[['gets lost', 5], ['hangs']], false, 15],
  [[['hangs'], ['arrives', 1]], true, 9],
  [
    [
      ['arrives', 10],
      ['arrives', 5],
    ],
    true,
    10,
  ],
  [
    [
      ['gets lost', 10],
      ['arrives', 4],
    ],
    true,
    12,
  ],
  [[['hangs'], ['hangs']], false, 15],
  [[['hangs'], ['is refused', 1]], true, 9],
  [[['is refused', 10], ['hangs']], true, 10],
])('a tap waits while %j: response %s, after %i seconds', async (requests, hasResponse, seconds) => {
  const { fetchData, part, waitFor, isCovered } = await openWith(requests)
  const goOn = vi.fn()
  void waitFor(part).then(goOn)
  await vi.advanceTimersByTimeAsync(seconds * 1000 - 500)
  expect([goOn.mock.calls, isCovered.value]).toEqual([[], true])
  await vi.advanceTimersByTimeAsync(1000)
  expect([goOn.mock.calls, isCovered.value]).toEqual([[[hasResponse]], false])
  expect(fetchData).toHaveBeenCalledTimes(requests.length)
})

test('a tap after a long ride in a lift gets its data, though an earlier tap has already sent three further requests', async () => {
  const { part, waitFor } = await openWith([['hangs'], ['hangs'], ['hangs'], ['hangs']])
  void waitFor(part)
  await vi.advanceTimersByTimeAsync(35_000)
  expect(part.state.value).toBe('loading')
  const result = waitFor(part)
  await vi.advanceTimersByTimeAsync(100)
  expect(part.state.value).toBe('ready')
  expect(await result).toBe(true)
})

// After 15 seconds the wait ends by itself.
test('the wait ends with the page', { timeout: 10_000 }, async () => {
  const { part, waitFor } = await openWith([['hangs']])
  const result = waitFor(part)
  await navigateBack()
  expect(await result).toBe(false)
})
