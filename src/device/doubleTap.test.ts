// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { countDoubleTaps } from './doubleTap'

countDoubleTaps()
let heard: number | undefined
window.addEventListener('click', ({ detail }) => (heard = detail))
/**
 * Time in ms shared by all cases; it only moves forward, since every `after` is positive.
 */
let now = 0

function click(after: number, clientX: number, detail = 1) {
  now += after
  const event = new MouseEvent('click', { clientX, detail })
  // An own property hides the event's real creation time, so the intervals are exact without any
  // waiting.
  Object.defineProperty(event, 'timeStamp', { value: now })
  window.dispatchEvent(event)
}

test.each([
  ['a quick one at the same place is the second of a double tap', [200, 60], 2],
  ['a slow one begins anew', [400, 60], 1],
  ['a quick one on the neighbouring key begins anew', [100, 90], 1],
  ['a click by a script counts as no tap', [100, 50, 0], 0],
] as const)('of two clicks on an iPhone, %s', (_name, [after, x, detail], expected) => {
  // Ten seconds separate this click from the previous case, so that it starts a new count.
  click(10_000, 50)
  click(after, x, detail)
  expect(heard).toBe(expected)
})

test('a series of quick clicks counts as on other phones, so that the fourth one has an effect', () => {
  const counted = [10_000, 200, 200, 200].map((after) => {
    click(after, 50)
    // Dispatching is synchronous, so `heard` already holds this click's count.
    return heard
  })
  expect(counted).toEqual([1, 2, 3, 1])
})
