// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createHarmonyCamera, type HarmonyCameraOptions, type HarmonyCameraView } from './harmonyCamera'

/**
 * Every entry stays as it was when applied, because the camera builds a new options object for
 * each change.
 */
let records: HarmonyCameraOptions[] = []
/**
 * Paths whose photo counts as complete; a test adds one to let the next read succeed.
 */
let readable: string[] = []
let reads = 0
const view: HarmonyCameraView = {
  attach() {},
  apply: (options) => records.push(options),
  readPhoto: async (path) => {
    reads++
    return readable.includes(path) ? { path } : null
  },
}
const last = () => records[records.length - 1]

async function openedCamera() {
  const camera = createHarmonyCamera(view, 2.75)
  // jsdom has no layout and reports sizes of 0, so the element gets its own. The fraction shows
  // that the camera rounds: 480.4 becomes 480.
  const element = Object.defineProperties(document.createElement('div'), { clientWidth: { value: 360 }, clientHeight: { value: 480.4 } })
  await camera.open(element, { lens: 'back', sizeLevel: 4, flash: false })
  return camera
}

beforeEach(() => {
  vi.useFakeTimers()
  records = []
  readable = []
  reads = 0
})
afterEach(() => vi.useRealTimers())

test('the options contain all settings, and each new command has a new number', async () => {
  const camera = await openedCamera()
  expect(last()).toMatchObject({ pageActive: true, frameWidth: 360, frameHeight: 480, density: 2.75, actionId: 0, action: '' })
  camera.focus({ x: 0.5, y: 0.25 })
  expect(last()).toMatchObject({ action: 'focus', actionId: 1, focusX: 0.5, focusY: 0.25, focusId: 1 })
  camera.setZoom(2)
  camera.setFlash(true)
  // The flash is a setting and not a command, so `actionId` stays at 2 and the last action is
  // still the zoom.
  expect(last()).toMatchObject({ action: 'zoom', actionId: 2, zoomRatio: 2, zoomId: 1, flash: 1 })
})

test('a photo is ready when its file can be read', async () => {
  const camera = await openedCamera()
  const photo = camera.shoot()
  // `shoot` applies the path before it first waits, so the path is known here without an await.
  const path = last().outputPath
  expect(path).toMatch(/^\/data\/storage\/el2\/base\/haps\/entry\/files\/watermark_\d+\.jpg$/)
  await vi.advanceTimersByTimeAsync(79)
  expect(last().action).toBe('')
  await vi.advanceTimersByTimeAsync(1)
  expect(last()).toMatchObject({ action: 'takePhoto', outputPath: path })
  // This is 880 ms after the shot began: the reads at 200, 400, 600 and 800 ms have found nothing.
  // The file exists from now on, and the fifth read, at 1000 ms, returns it.
  await vi.advanceTimersByTimeAsync(800)
  readable.push(path)
  await vi.advanceTimersByTimeAsync(200)
  expect([await photo, reads]).toEqual([{ path }, 5])
})

test('after 20 reads the camera gives up', async () => {
  const camera = await openedCamera()
  const photo = camera.shoot()
  // The 20th read comes at 4000 ms. One more wait of 200 ms passes before the camera returns null
  // without reading again.
  await vi.advanceTimersByTimeAsync(4200)
  expect([await photo, reads]).toEqual([null, 20])
})

test('closing the camera ends the wait for a photo, and pauses the view once', async () => {
  const camera = await openedCamera()
  const photo = camera.shoot()
  camera.close()
  camera.close()
  expect([await photo, last().action, last().pageActive, last().actionId]).toEqual([null, 'pause', false, 1])
  // Long enough for the command at 80 ms and all reads, had `close` left their timers running.
  await vi.advanceTimersByTimeAsync(5000)
  expect([reads, last().action]).toEqual([0, 'pause'])
})
