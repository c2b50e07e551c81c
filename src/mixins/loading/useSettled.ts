import { type Ref, ref, watchEffect } from 'vue'
import { usePageTimer } from '@/runtime'
import type { RecordState } from './recordState'

/** Longest time, in ms, for which a load that hangs holds back the content below. */
export const longestWait = 5000

/**
 * Returns a value that becomes true once all loads with these states have succeeded or failed, or after `longestWait`. Show the
 * content below only then: a late response would move this content while a finger is on its way there. `already`: the data was there
 * before, so nothing has to wait.
 */
export function useSettled(states: Readonly<Ref<RecordState>>[], already = false): Readonly<Ref<boolean>> {
  const isSettled = ref(already)
  watchEffect(() => (isSettled.value ||= states.every(({ value }) => value !== 'loading')))
  usePageTimer()(() => (isSettled.value = true), longestWait)
  return isSettled
}
