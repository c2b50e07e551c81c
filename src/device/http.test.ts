// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { phone } from './browser/phone'
import { httpRequest, httpStream } from './http'

const request = (more = {}) => httpRequest({ url: '/poll/list', method: 'GET', ...more })
/**
 * Each call of `fetch` gets this same object. The body of a `Response` can be read only once, so a
 * test needs a new one for each request that reads it.
 */
const answerWith = (answer: unknown) =>
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => answer),
  )

// `phone` is shared by the tests: a network left at "none" would make the next request reject
// before it is sent.
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
  phone.network = 'wifi'
})

// The hidden redirect is a plain object, because the `Response` constructor throws a RangeError
// for status 0.
test.each([
  ['JSON', new Response('{"code":"0000"}'), { statusCode: 200, data: { code: '0000' } }],
  ['an error page', new Response('<h1>Bad gateway</h1>', { status: 502 }), { statusCode: 502, data: '<h1>Bad gateway</h1>' }],
  ['nothing', new Response(''), { statusCode: 200, data: '' }],
  [
    'a redirect that the browser hides',
    { type: 'opaqueredirect', status: 0, text: () => Promise.resolve('') },
    { statusCode: 302, data: '' },
  ],
])('a response with %s', async (_kind, answer, read) => {
  answerWith(answer)
  await expect(request()).resolves.toEqual(read)
  expect(fetch).toHaveBeenCalledWith('/poll/list', expect.objectContaining({ redirect: 'manual' }))
})

test('without a network no request is sent, and a response that arrives after the network has gone is lost', async () => {
  answerWith(new Response('{}'))
  phone.network = 'none'
  await expect(request()).rejects.toEqual({ errMsg: 'request:fail no network' })
  expect(fetch).not.toHaveBeenCalled()

  phone.network = '4g'
  // Not awaited, so that the network goes after the request has started but before its answer is
  // handled.
  const waiting = request()
  phone.network = 'none'
  await expect(waiting).rejects.toEqual({ errMsg: 'request:fail no network' })
})

test('a request that takes too long is ended, so that it blocks no other request', async () => {
  vi.useFakeTimers()
  const sent = vi.fn((_url: string, _options: RequestInit) => new Promise(() => undefined))
  vi.stubGlobal('fetch', sent)
  // The `catch` is attached before the clock moves; otherwise the time-out would count as an
  // unhandled rejection.
  const waiting = request({ timeout: 1000 }).catch(() => undefined)
  const { signal, cache } = sent.mock.calls[0][1]
  expect([signal!.aborted, cache]).toEqual([false, 'no-store'])
  await vi.advanceTimersByTimeAsync(1000)
  await waiting
  expect(signal!.aborted).toBe(true)
})

test.each([
  [undefined, 60000],
  [0, 60000],
  [30000, 30000],
])('a time-out of %s ends the wait after %i ms', async (timeout, waited) => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', () => new Promise(() => undefined))
  let failure: unknown
  request({ timeout }).catch((reason) => (failure = reason))
  // For 30000 the clock stops at 29999 ms, where the request must still be waiting; the next
  // millisecond ends it.
  await vi.advanceTimersByTimeAsync(waited - 1)
  expect(failure).toBeUndefined()
  await vi.advanceTimersByTimeAsync(1)
  expect(failure).toEqual({ errMsg: 'request:fail timeout' })
})

test('a response is read piece by piece, and given up if the next piece takes too long', async () => {
  vi.useFakeTimers()
  const cancel = vi.fn()
  // The stream gives one piece and never closes, so the second `read` stays pending until its own
  // 1000 ms are over.
  const body = new ReadableStream({ start: (stream) => stream.enqueue(new Uint8Array([1, 2])), cancel })
  answerWith(new Response(body))
  const stream = await httpStream({ url: '/chat', method: 'POST', timeout: 1000 })
  expect(Array.from((await stream.read())!)).toEqual([1, 2])
  // `read` runs outside the `try` of `httpStream`, so it rejects with the plain Error of `inTime`,
  // not with an `errMsg`.
  const stalled = expect(stream.read()).rejects.toThrow('timeout')
  await vi.advanceTimersByTimeAsync(1000)
  await stalled
  expect(cancel).toHaveBeenCalledOnce()
})
