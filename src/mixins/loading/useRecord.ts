import { type Ref, ref, shallowReadonly, shallowRef } from 'vue'
import { outcomeOf } from '@/common/utils/requestFailures'
import { useLatest, useLatestBusy, useReads } from '@/runtime'
import { failedLoad, type RecordState } from './recordState'
import { usePageLock } from '../saving/usePageLock'

interface Answer<Loaded> {
  data?: Loaded | null
}

/**
 * Loads the record that a page shows. Give `state` and `load` to the page's frame, which offers to load again after a failure. Only
 * the response to the latest request counts.
 */
export function useRecord<Loaded>(
  fetchRecord: () => Promise<Answer<Loaded>>,
  {
    immediate = true,
    keepsOld = true,
    isOutdated = () => false,
    busy: busyText,
    take,
    refused,
  }: {
    immediate?: boolean
    /** Keeps the old record if a further load fails, unless the record has changed meanwhile. */
    keepsOld?: boolean
    /** Returns whether the record has changed elsewhere. A failed load then shows its failure instead of the old record. */
    isOutdated?: () => boolean
    /** Text of the overlay. */
    busy?: string
    /** Receives the record when it has loaded; undefined: the server has no such record. */
    take?: (record: Loaded | undefined) => void
    /**
     * Runs if the server refuses the record, for instance because a colleague has deleted it: lists that still name the record then
     * have to load again. Doesn't run after a lost response or a server error.
     */
    refused?: () => void
  } = {},
) {
  const record = shallowRef<Loaded>()
  const state = ref<RecordState>('loading')
  const begin = useLatest()
  const read = useReads()
  // Ends the overlay if a sheet closes before its record has loaded, so that the page below is free.
  const busy = useLatestBusy()
  const lock = usePageLock()

  /** Loads the record. Returns true if the record has arrived; false: the load has failed, or a newer load has begun. */
  async function load(): Promise<boolean> {
    const isLatest = begin()
    const loaded = lock.beginLoad()
    if (state.value !== 'ready') state.value = 'loading'
    const overlay = busy(busyText)
    try {
      const { data } = (await read(fetchRecord)) ?? {}
      if (!isLatest()) return false
      record.value = data ?? undefined
      take?.(record.value)
      state.value = 'ready'
      loaded()
      return true
    } catch (failure) {
      // The old record stays, unless a change has made it stale, or the caller doesn't want to keep it.
      if (isLatest() && (state.value === 'loading' || !keepsOld || lock.isStale || isOutdated())) state.value = failedLoad(failure)
      if (isLatest() && outcomeOf(failure) !== 'unknown') refused?.()
      return false
    } finally {
      overlay.end()
    }
  }

  if (immediate) void load()
  return { record: record as Readonly<Ref<Loaded | undefined>>, state: shallowReadonly(state), load }
}
