import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { muteAliCaptchaConsoleError, restoreConsoleError } from './captchaConsole'

const invisible = 'font-size:0;color:transparent'
const written = vi.fn()
const original = { ...console }

beforeEach(() => {
  vi.useFakeTimers()
  written.mockClear()
  Object.assign(console, { error: written, log: written, groupCollapsed: written, groupEnd: written })
})

afterEach(() => {
  restoreConsoleError()
  Object.assign(console, original)
  vi.useRealTimers()
})

it.each<[unknown[], boolean]>([
  [[new Error('')], false],
  [['%c%d', invisible, NaN], false],
  [['%c%d', invisible, new Error('Error')], false],
  [[new Error('network')], true],
  [[new Error(''), 'while saving'], true],
  [['%c%d', 'color:red', NaN], true],
  [['%c%d', invisible, 12], true],
])('console output %j passes: %s', (values, passes) => {
  muteAliCaptchaConsoleError()
  console.log(...values)
  expect(written).toHaveBeenCalledTimes(passes ? 1 : 0)
})

it('the end of a muted group is muted, the end of any other group passes', () => {
  muteAliCaptchaConsoleError()
  console.groupCollapsed()
  console.groupEnd()
  expect(written).not.toHaveBeenCalled()
  console.groupEnd()
  expect(written).toHaveBeenCalledOnce()
})

it('the newest call decides how long the console is muted', () => {
  muteAliCaptchaConsoleError(10000)
  muteAliCaptchaConsoleError()
  vi.advanceTimersByTime(1200)
  console.log('%c%d', invisible, NaN)
  expect(written).toHaveBeenCalledOnce()
})
