// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { keepFocusInSight } from './keyboard'

const full = 800
const left = 500
const view = Object.assign(new EventTarget(), { height: full, scale: 1 })
Object.assign(window, { visualViewport: view })
document.body.innerHTML = '<input /><input /><button></button>'
const [field, other, button] = document.querySelectorAll<HTMLElement>('input, button')

/** Events that the user notices, in their order. */
let noticed: string[] = []
let pushedUp = 0
let hasFocus = true
window.scrollTo = () => void (pushedUp = 0)
document.hasFocus = () => hasFocus
for (const each of [field, other]) {
  each.scrollIntoView = () => noticed.push('in sight')
  each.addEventListener('keyboardclose', () => noticed.push('closed'))
}
vi.useFakeTimers()
keepFocusInSight()

const report = () => view.dispatchEvent(new Event('resize'))
const wait = () => vi.advanceTimersByTime(600)
const pause = () => vi.advanceTimersByTime(200)
function resize(height: number) {
  view.height = height
  report()
}
function open(into = field) {
  into.focus()
  resize(left)
  wait()
}
function pushUp() {
  pushedUp = 200
  view.dispatchEvent(new Event('scroll'))
}
/** Removes the field. The keyboard closes later, and the phone doesn't report it. */
function disappear() {
  field.remove()
  wait()
  view.height = full
  wait()
  document.body.prepend(field)
}
/** Puts the app into the background or to the front. The field in focus stays `document.activeElement`. */
function show(isInFront: boolean) {
  hasFocus = isInFront
  field.dispatchEvent(new FocusEvent(isInFront ? 'focusin' : 'focusout', { bubbles: true }))
}

beforeEach(() => {
  view.scale = 1
  hasFocus = true
  button.focus()
  resize(full)
  wait()
  noticed = []
  pushedUp = 0
})

test.each<[name: string, steps: () => void, height: number | undefined, noticed: string[]]>([
  ['opens', open, left, ['in sight']],
  ['is reported before the height changes', () => (field.focus(), report(), (view.height = left), wait()), left, ['in sight']],
  ['opens without a report', () => (field.focus(), (view.height = left), wait()), left, ['in sight']],
  ['closes', () => (open(), field.blur(), resize(full)), undefined, ['in sight']],
  ['is reported as open after it has closed', () => (open(), field.blur(), report(), wait()), undefined, ['in sight']],
  ['closes without a report', () => (open(), button.focus(), (view.height = full), wait()), undefined, ['in sight']],
  ['closes without a report, since its field has disappeared', () => (open(), disappear(), wait()), undefined, ['in sight']],
  ['opens after one whose field has disappeared', () => (open(), disappear(), wait(), open()), left, ['in sight', 'in sight']],
  ['closes while the field keeps the focus', () => (open(), resize(full), wait()), full, ['in sight', 'closed']],
  ['stays for the next field', () => (open(), other.focus(), wait()), left, ['in sight']],
  ['opens again for the next field', () => (open(), other.focus(), resize(full), resize(left), wait()), left, ['in sight', 'in sight']],
  [
    'opens again late for the next field',
    () => (open(), pause(), other.focus(), pause(), resize(full), resize(left), wait()),
    left,
    ['in sight', 'in sight'],
  ],
  ['belongs to another app', () => (resize(left), wait()), undefined, []],
  ['closes in the background', () => (open(), show(false), resize(full), wait(), show(true), wait()), full, ['in sight']],
  ['has closed when the app returns', () => (open(), show(false), show(true), (view.height = full), wait()), full, ['in sight']],
  ['is open on a page that the user zooms', () => (open(), (view.scale = 2), resize(left / 2), wait()), left, ['in sight']],
])('the app fills the height that is left if the keyboard %s', (_name, steps, height, events) => {
  steps()
  vi.advanceTimersByTime(100)
  expect(document.documentElement.style.getPropertyValue('--view-height')).toBe(height ? `${height}px` : '')
  expect(noticed).toEqual(events)
})

test('a page that the phone has pushed up goes back to its top, unless the user has zoomed the page', () => {
  pushUp()
  expect(pushedUp).toBe(0)
  view.scale = 2
  pushUp()
  expect(pushedUp).toBe(200)
})
