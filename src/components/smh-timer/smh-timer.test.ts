// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import SmhTimer from './smh-timer.vue'

// The tests move this clock themselves, so 125 seconds pass without waiting.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/**
 * Mounts the timer in an element outside the page. `told` collects the seconds from each
 * `onTiming` in their order.
 */
function openTimer() {
  const timer = ref<InstanceType<typeof SmhTimer>>()
  const told: number[] = []
  const box = document.createElement('div')
  createApp(() => h(SmhTimer, { ref: timer, auto: false, onTiming: (seconds: number) => told.push(seconds) })).mount(box)
  return { timer: timer.value!, told, shown: () => box.textContent }
}

test('each second counts once, also if the timer restarts while it is running', async () => {
  const { timer, told } = openTimer()
  timer.reset()
  await vi.advanceTimersByTimeAsync(2000)
  timer.reset()
  await vi.advanceTimersByTimeAsync(2000)
  // The 0 comes from the second `reset`. A first count that kept running beside the second would
  // add further entries.
  expect(told).toEqual([1, 2, 0, 1, 2])
})

test('a stopped timer keeps its time', async () => {
  const { timer, told, shown } = openTimer()
  timer.reset()
  // 125 seconds show as "02:05". The 5 seconds after `clear` must change neither the text nor the
  // number of reports.
  await vi.advanceTimersByTimeAsync(125_000)
  timer.clear()
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown()).toBe('02:05')
  expect(told).toHaveLength(125)
})
