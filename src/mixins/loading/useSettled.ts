import { type Ref, ref, watchEffect } from 'vue'
import type { RecordState } from './recordState'

/**
 * Whether these loads have all come or failed once. What stands below them shows only then: a late answer would move it while
 * a finger is on its way there. `already`: what they bring was there before.
 */
export function useSettled(states: Readonly<Ref<RecordState>>[], already = false): Readonly<Ref<boolean>> {
  const isSettled = ref(already)
  watchEffect(() => (isSettled.value ||= states.every(({ value }) => value !== 'loading')))
  return isSettled
}
