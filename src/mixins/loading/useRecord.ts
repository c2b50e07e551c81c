import { type Ref, ref, shallowReadonly, shallowRef } from 'vue'
import { outcomeOf } from '@/common/utils/requestFailures'
import { useLatest, useLatestBusy, useReads } from '@/runtime'
import { failedLoad, type RecordState } from './recordState'
import { usePageLock } from '../saving/usePageLock'

interface Answer<Loaded> {
  data?: Loaded | null
}

/**
 * One record that a page shows. Give `state` and `load` to the page's frame, and it offers to load again
 * after a failure. Only the answer to the last question counts.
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
    /** What was there stays when it can't be loaded again. */
    keepsOld?: boolean
    /** Whether it has changed elsewhere, so that a load that fails shows its failure instead. */
    isOutdated?: () => boolean
    /** The overlay's text. */
    busy?: string
    /** What is done with the answer as it comes; undefined: the server knows no such record. */
    take?: (record: Loaded | undefined) => void
    /** The server has answered without it: the lists that name it are out of date. */
    refused?: () => void
  } = {},
) {
  const record = shallowRef<Loaded>()
  const state = ref<RecordState>('loading')
  const begin = useLatest()
  const read = useReads()
  // A sheet may be closed before its record has come; the page below it is free then.
  const busy = useLatestBusy()
  const lock = usePageLock()

  /** Answers whether it came. */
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
      // What was there before stays, unless a change has made it old.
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
