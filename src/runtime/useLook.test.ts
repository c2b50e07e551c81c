// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { lookAt, lookOfCall, navigateBack, quietly, useLook, useReads } from '@/runtime'
import { openPage, settle } from './testing/openPage'

/** Makes a request of the look, as the request client does. */
const call = <Answer>(answer: Promise<Answer>) => lookOfCall()!.during(() => answer)
/**
 * A request that gets no answer, so a look that waits for it can end only through its time limit
 * or the closing of its page.
 */
const never = new Promise<never>(() => undefined)

// The clock is faked together with `Date`, so a minute passes at once. It also moves on with real
// time, so code that waits for a short timer doesn't hang.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], shouldAdvanceTime: true }))
afterEach(() => void vi.useRealTimers())

test('the requests of a look have 15 seconds together; a question to the user takes none of them', async () => {
  const look = await openPage(useLook)
  const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
  const ended = vi.fn()
  void look(async () => {
    await call(wait(10_000))
    await wait(60_000)
    await call(never)
  }).then(ended)
  // The first request uses 10 of the 15 seconds, and the wait of 60 seconds counts for nothing.
  // The last request therefore has 5 seconds left and the look ends after 10 + 60 + 5 = 75
  // seconds, between the two checks at 74.9 and 75.1.
  await vi.advanceTimersByTimeAsync(74_900)
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(ended).toHaveBeenCalledWith({ failure: expect.objectContaining({ message: 'timeout' }) })
})

test('a look ends with its page, and later requests do not belong to the look', async () => {
  // Gives `navigateBack` a page to return to.
  await openPage(() => undefined)
  const look = await openPage(useLook)
  // The request made after the close does get an answer, but 'late' must not replace the failure.
  const result = look(async () => call(never).catch(() => call(Promise.resolve('late'))))
  await navigateBack()
  expect(await result).toEqual({ failure: new Error('closed') })
  expect(lookOfCall()).toBeUndefined()
})

test('a quiet load within a look belongs to the look, and so do the requests after it', async () => {
  const look = await openPage(useLook)
  const seen: boolean[] = []
  await look(async () => {
    const own = lookOfCall()
    // Compares identity: a new look for the inner load would give false.
    await quietly(async () => void seen.push(lookOfCall() === own))
    await settle()
    seen.push(lookOfCall() === own)
  })
  expect(seen).toEqual([true, true])
})

test('requests that another page makes meanwhile do not belong to the look', async () => {
  const readBelow = await openPage(useReads)
  const [look, read] = await openPage(() => [useLook(), useReads()] as const)
  const { seen } = await look(async () => [readBelow(lookOfCall), read(lookOfCall)].map(Boolean))
  expect(seen).toEqual([false, true])
  // A look after a lost response outlives its page. Requests of other pages don't belong to this look, either.
  expect(await lookAt(async () => [readBelow(lookOfCall), lookOfCall()].map(Boolean))).toMatchObject({ seen: [false, true] })
})
