import { type Ref, ref, watchEffect } from 'vue'
import { usePageTimer } from '@/runtime'
import type { RecordState } from './recordState'

/** Longest time, in ms, for which a load that hangs holds back the content below. */
export const longestWait = 5000

/**
 * Returns whether all loads with these states have succeeded or failed once, or hang. Show the content below only then: a late
 * response would move this content while a finger is on its way there. `already`: the data of the loads was there before.
 */
export function useSettled(states: Readonly<Ref<RecordState>>[], already = false): Readonly<Ref<boolean>> {
  const isSettled = ref(already)
  watchEffect(() => (isSettled.value ||= states.every(({ value }) => value !== 'loading')))
  usePageTimer()(() => (isSettled.value = true), longestWait)
  return isSettled
}
