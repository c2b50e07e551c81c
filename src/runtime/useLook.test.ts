// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { lookAt, lookOfCall, navigateBack, quietly, useLook, useReads } from '@/runtime'
import { openPage, settle } from './testing/openPage'

/** As the request client makes its calls. */
const call = <Answer>(answer: Promise<Answer>) => lookOfCall()!.during(() => answer)
const never = new Promise<never>(() => undefined)

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], shouldAdvanceTime: true }))
afterEach(() => void vi.useRealTimers())

test('the calls of a look have 15 seconds together; a question to the user takes none of them', async () => {
  const look = await openPage(useLook)
  const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
  const ended = vi.fn()
  void look(async () => {
    await call(wait(10_000))
    await wait(60_000)
    await call(never)
  }).then(ended)
  await vi.advanceTimersByTimeAsync(74_900)
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(ended).toHaveBeenCalledWith({ failure: expect.objectContaining({ message: 'timeout' }) })
})

test('a look ends with its page, and what begins later is none of it', async () => {
  await openPage(() => undefined)
  const look = await openPage(useLook)
  const result = look(async () => call(never).catch(() => call(Promise.resolve('late'))))
  await navigateBack()
  expect(await result).toEqual({ failure: expect.anything() })
  expect(lookOfCall()).toBeUndefined()
})

test('what is loaded within a look belongs to it, and so does what follows', async () => {
  const look = await openPage(useLook)
  const seen: boolean[] = []
  await look(async () => {
    const own = lookOfCall()
    await quietly(async () => void seen.push(lookOfCall() === own))
    await settle()
    seen.push(lookOfCall() === own)
  })
  expect(seen).toEqual([true, true])
})

test('what another page loads meanwhile is none of it', async () => {
  const readBelow = await openPage(useReads)
  const [look, read] = await openPage(() => [useLook(), useReads()] as const)
  const { seen } = await look(async () => [readBelow(lookOfCall), read(lookOfCall)].map(Boolean))
  expect(seen).toEqual([false, true])
  // Nor of one that outlives its page, after a lost answer.
  expect(await lookAt(async () => [readBelow(lookOfCall), lookOfCall()].map(Boolean))).toMatchObject({ seen: [false, true] })
})
