import { type Ref, ref, watchEffect } from 'vue'
import { usePageTimer } from '@/runtime'
import type { RecordState } from './recordState'

/** In ms: what hangs above doesn't keep back what has come. */
export const longestWait = 5000

/**
 * Whether these loads have all come or failed once, or hang. What stands below them shows only then: a late answer would move it
 * while a finger is on its way there. `already`: what they bring was there before.
 */
export function useSettled(states: Readonly<Ref<RecordState>>[], already = false): Readonly<Ref<boolean>> {
  const isSettled = ref(already)
  watchEffect(() => (isSettled.value ||= states.every(({ value }) => value !== 'loading')))
  usePageTimer()(() => (isSettled.value = true), longestWait)
  return isSettled
}
