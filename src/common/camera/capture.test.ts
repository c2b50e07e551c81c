/*
 * Tests the shutter logic of `createCapture` without a camera. `capture()` supplies fake steps,
 * and each call of its `shoot` step puts a function into `answers` that ends this shot with a
 * photo, null or an error. A test thus chooses when and how a shot ends, then reads the result
 * from `kept`, `said` and `isBusy`. The clock is fake, so time limits pass only when a test
 * advances it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Photo } from './cameraDevice'
import { harmonyCameraRules, signCameraRules, watermarkCameraRules } from './cameraRules'
import { type CaptureRules, type CaptureSteps, createCapture, finishPhoto } from './capture'

const said: string[] = []
let kept: string[] = []
let answers: ((photo: Photo | null | Error) => void)[] = []

function capture(rules: CaptureRules = watermarkCameraRules, steps: Partial<CaptureSteps> = {}) {
  return createCapture(rules, {
    isActive: () => true,
    refusal: () => '',
    prepare: async () => {},
    isOpen: () => true,
    shoot: () => new Promise((resolve, reject) => answers.push((answer) => (answer instanceof Error ? reject(answer) : resolve(answer)))),
    finish: async (photo) => photo,
    keep: ({ path }) => kept.push(path),
    discard: () => {},
    // An empty text isn't recorded, so rules with an empty `busyText` leave `said` empty.
    say: (text) => text && said.push(text),
    ...steps,
  })
}
/**
 * Lets waiting promises continue without using up any of a shot's time limit.
 */
const settle = () => vi.advanceTimersByTimeAsync(0)

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  said.length = 0
  kept = []
  answers = []
})
afterEach(() => vi.useRealTimers())

test.each([
  [watermarkCameraRules, ['正在处理上一张照片，请稍候']],
  [harmonyCameraRules, []],
  [signCameraRules, []],
])('a second tap takes no second photo', async (rules, expected) => {
  const { shoot, isBusy } = capture(rules)
  shoot()
  shoot()
  await settle()
  expect(said).toEqual(expected)
  answers[0]({ path: 'a' })
  await settle()
  // A single entry in `answers` proves that the second tap never reached the camera.
  expect([kept, isBusy.value, answers.length]).toEqual([['a'], false, 1])
})

test('without a photo the shutter is free after 8 s; a late photo is kept and does not shorten the time of the next shot', async () => {
  const { shoot, isBusy } = capture()
  shoot()
  await vi.advanceTimersByTimeAsync(7999)
  expect(isBusy.value).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect([isBusy.value, said]).toEqual([false, ['拍照未响应，请重试']])

  shoot()
  await settle()
  // Answers the first shot, which has already timed out, while the second is running. The photo is
  // kept, but the shutter stays busy for the second shot, whose own 8000 ms then run out and add
  // the second text.
  answers[0]({ path: 'late' })
  await settle()
  expect([kept, isBusy.value]).toEqual([['late'], true])
  await vi.advanceTimersByTimeAsync(8000)
  expect([isBusy.value, said.length]).toEqual([false, 2])
})

test.each([
  ['a failing shot', {}, new Error('broken'), '拍照失败，请重试'],
  ['no camera', { isOpen: () => false }, null, '相机未初始化，请稍后重试'],
  ['a result without a photo', {}, null, undefined],
])('%s frees the shutter', async (_, steps, answer, text) => {
  const { shoot, isBusy } = capture(watermarkCameraRules, steps)
  shoot()
  await settle()
  // Without an open camera the `shoot` step is never called, so there is no answer to give.
  answers[0]?.(answer)
  await settle()
  expect([isBusy.value, said[0], kept]).toEqual([false, text, []])
})

test('a watermark that fails does not stop the shot', async () => {
  const { shoot } = capture(watermarkCameraRules, { prepare: () => Promise.reject(new Error('no logo')) })
  shoot()
  await settle()
  expect(answers).toHaveLength(1)
})

test('a reported failure frees the shutter, and only the HarmonyOS page shows a toast', async () => {
  for (const rules of [watermarkCameraRules, harmonyCameraRules]) {
    const { shoot, fail, isBusy } = capture(rules)
    shoot()
    await settle()
    // The reason is empty, so the toast falls back to a general text. `saysReports` is true only
    // in the HarmonyOS rules, hence one text after two failures.
    fail('')
    expect(isBusy.value).toBe(false)
  }
  expect(said).toEqual(['相机不可用'])
})

test('if the page is hidden during a shot, the time limit starts anew when the page shows again', async () => {
  const { shoot, pause, resume, isBusy } = capture()
  shoot()
  await settle()
  pause()
  // Far beyond the limit of 8000 ms, yet the shot is still running: hidden time doesn't count.
  await vi.advanceTimersByTimeAsync(60000)
  expect(isBusy.value).toBe(true)
  resume()
  await vi.advanceTimersByTimeAsync(8000)
  expect(isBusy.value).toBe(false)
})

test('a dropped shot adds no photo', async () => {
  const { shoot, drop, isBusy } = capture(harmonyCameraRules)
  shoot()
  await settle()
  // Unlike a shot that timed out, a dropped one loses its photo even if the camera still delivers
  // it.
  drop()
  answers[0]({ path: 'a' })
  await settle()
  expect([kept, isBusy.value]).toEqual([[], false])
})

// If the compression gives no path or fails, the photo keeps its original path instead of being
// lost.
test.each([
  ['small', async () => 'small'],
  ['raw', async () => undefined],
  ['raw', () => Promise.reject(new Error('unreadable'))],
])('the page gets the photo as %j', async (path, compressImage) => {
  expect(await finishPhoto({ path: 'raw' }, compressImage)).toEqual({ path })
})
