// The captcha's script writes invisible lines and empty errors to the console, by which it detects open developer tools. This module
// hides them, and lets all other output pass.
const mutedMethods = ['error', 'log', 'groupCollapsed', 'groupEnd'] as const
type MutedMethod = (typeof mutedMethods)[number]

let rawConsoleMethods: Pick<Console, MutedMethod> | undefined
let mutedConsoleGroupDepth = 0
let consoleRestoreTimer: ReturnType<typeof setTimeout> | undefined

/** Mutes the captcha's output for `ms` milliseconds. The newest call decides when the muting ends. */
export function muteAliCaptchaConsoleError(ms = 1200): void {
  if (!rawConsoleMethods) {
    const { error, log, groupCollapsed, groupEnd } = console
    const raw = { error, log, groupCollapsed, groupEnd }
    rawConsoleMethods = raw
    for (const method of mutedMethods) {
      console[method] = (...values: unknown[]) => {
        if (!shouldIgnoreAliCaptchaConsole(method, values)) raw[method].apply(console, values)
      }
    }
  }
  clearTimeout(consoleRestoreTimer)
  consoleRestoreTimer = setTimeout(restoreConsoleError, ms)
}

export function restoreConsoleError(): void {
  clearTimeout(consoleRestoreTimer)
  if (rawConsoleMethods) Object.assign(console, rawConsoleMethods)
  rawConsoleMethods = undefined
  mutedConsoleGroupDepth = 0
}

function shouldIgnoreAliCaptchaConsole(method: MutedMethod, values: unknown[]): boolean {
  if (method === 'groupEnd' && mutedConsoleGroupDepth > 0) {
    mutedConsoleGroupDepth--
    return true
  }
  if (method === 'groupCollapsed' && (!values.length || isHiddenLog(values))) {
    mutedConsoleGroupDepth++
    return true
  }
  return isBareError(values) || isHiddenLog(values)
}

const isEmptyError = (value: unknown) => value instanceof Error && (!value.message || value.message === 'Error')
const isBareError = (values: unknown[]) => values.length === 1 && isEmptyError(values[0])

function isHiddenLog([format, style, value]: unknown[]): boolean {
  if (format !== '%c%d' || typeof style !== 'string') return false
  if (!style.includes('font-size:0') || !style.includes('color:transparent')) return false
  return isEmptyError(value) || Number.isNaN(value) || value === 'Error' || value === 'NaN'
}
