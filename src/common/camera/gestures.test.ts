/*
 * Plays made-up touches to `createGestures` under a fake clock and compares the zooms and taps
 * that its callbacks record.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { harmonyCameraRules, watermarkCameraRules } from './cameraRules'
import { createGestures } from './gestures'

const touch = (...points: [number, number][]) => ({
  touches: points.map(([clientX, clientY]) => ({ clientX, clientY })),
  preventDefault() {},
  stopPropagation() {},
})

let zooms: number[] = []
let taps: [number, number][] = []
const gestures = (rules = watermarkCameraRules.pinch!) =>
  createGestures(rules, {
    zoom: () => 1,
    setZoom: (zoom) => zooms.push(Number(zoom.toFixed(2))),
    tap: (x, y) => taps.push([x, y]),
  })

beforeEach(() => {
  // Each pinch resets the time of the last zoom to 0. With a clock that starts near 0, the first
  // move would count as too fast and be left out.
  vi.useFakeTimers({ now: 1_000_000 })
  zooms = []
  taps = []
})
afterEach(() => vi.useRealTimers())

test.each([
  [watermarkCameraRules, 24, 2.93],
  [harmonyCameraRules, 81, 2],
])('the zoom for fingers at twice their distance', ({ pinch }, pause, expected) => {
  const { start, move } = gestures(pinch!)
  start(touch([0, 0], [100, 0]))
  move(touch([0, 0], [200, 0]))
  move(touch([0, 0], [300, 0]))
  expect(zooms, 'moves that come too fast are left out').toEqual([expected])
  vi.advanceTimersByTime(pause)
  // Fingers back at their first distance give zoom 1 again, because the zoom is computed from the
  // start of the pinch, not from the last move.
  move(touch([0, 0], [100, 0]))
  expect(zooms).toEqual([expected, 1])
})

test.each([
  ['a short tap', 150, 5, 1],
  ['a long tap', 300, 0, 0],
  ['a finger that moves', 100, 9, 0],
])('%s', (_, ms, way, expected) => {
  const { start, move, end } = gestures()
  start(touch([180, 320]))
  // A way of 5 stays within the limit of 8, and 9 doesn't.
  move(touch([180 + way, 320]))
  vi.advanceTimersByTime(ms)
  end(touch())
  expect(taps).toEqual(expected ? [[180, 320]] : [])
})

test('a pinch never focuses', () => {
  const { start, end } = gestures()
  start(touch([0, 0]))
  start(touch([0, 0], [100, 0]))
  // One finger is still down, but the second `start` has already cleared the tap.
  end(touch([0, 0]))
  end(touch())
  expect(taps).toEqual([])
})
