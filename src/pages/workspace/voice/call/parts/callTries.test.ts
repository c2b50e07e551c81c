/*
 * Checks how long a number keeps its call key after a lost response. The fake timers also move
 * `Date.now()`, which the tested code reads, so a minute passes at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createCallTries } from './callTries'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('for a minute a tap repeats the call without a response, after that it starts another call', () => {
  const ended = vi.fn()
  const tries = createCallTries(ended)
  const first = tries.aboutOf('A')
  tries.lost('A')
  vi.advanceTimersByTime(59_000)
  expect([tries.aboutOf('A'), ended.mock.calls.length]).toEqual([first, 0])
  // Reaches exactly 60,000 ms, which already counts as over.
  vi.advanceTimersByTime(1000)
  const second = tries.aboutOf('A')
  expect([second === first, ended.mock.calls.length]).toEqual([false, 1])
  expect([tries.aboutOf('A'), ended.mock.calls.length]).toEqual([second, 1])
})

test('the minute begins with the last attempt, separately for each number', () => {
  const tries = createCallTries(() => undefined)
  const first = tries.aboutOf('A')
  const other = tries.aboutOf('B')
  tries.lost('A')
  vi.advanceTimersByTime(50_000)
  tries.lost('A')
  // A's first loss is now 100 s old, but the second one replaced it 50 s ago.
  vi.advanceTimersByTime(50_000)
  expect([tries.aboutOf('A'), tries.aboutOf('B')]).toEqual([first, other])
})
