// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { fetchFirst } from './fetchScripts'

/** Returns a file that delivers a part at each of these seconds. The file ends with the last part; without `ends` it stays open. */
const file = (signal: AbortSignal, seconds: number[], { ends }: { ends: boolean }) =>
  new Response(
    new ReadableStream({
      start(parts) {
        signal.addEventListener('abort', () => parts.error(new Error('aborted')))
        for (const second of seconds) setTimeout(() => parts.enqueue(new Uint8Array(9)), second * 1000)
        if (ends) setTimeout(() => parts.close(), Math.max(...seconds) * 1000)
      },
    }),
  )

test('a script that stops half-way is requested again; a slow script is waited for', async () => {
  vi.useFakeTimers()
  const tries = [
    { seconds: [1], ends: false },
    { seconds: [8, 16, 24], ends: true },
  ]
  const asked = vi.fn(async (_address: string, { signal }: { signal: AbortSignal }) => {
    const { seconds, ends } = tries.shift()!
    return file(signal, seconds, { ends })
  })
  vi.stubGlobal('fetch', asked)
  const opened = vi.fn()
  void fetchFirst(async () => 'page', ['assets/page.js']).then(opened)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(asked).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(2_000)
  expect(asked).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(25_000)
  expect(opened).toHaveBeenCalledWith('page')
  expect(asked).toHaveBeenCalledTimes(2)
})
