import { ref, shallowReadonly } from 'vue'
import { useLatest, useReads } from '@/runtime'
import { failedLoad, type RecordState } from './recordState'
import { startLoad } from './startLoad'

export interface PartOptions {
  immediate?: boolean
  /** false: each load asks for different data, so the old data no longer counts once the next load starts. */
  keepsOld?: boolean
  /** Returns whether the data has changed elsewhere. A failed load then shows its failure instead of the old data. */
  isOutdated?: () => boolean
}

/**
 * Loads a part of a page without an overlay: at first, and whenever `load` is called. `load` returns true if its data has arrived;
 * false: the load has failed, or a newer load has begun. After a failed load the old data stays, unless `keepsOld` or `isOutdated`
 * says otherwise. Only the response to the latest request counts. `immediate: false`: the page starts the first load.
 */
export function usePartData<Loaded>(
  fetchData: () => Promise<{ data: Loaded }>,
  take: (loaded: Loaded) => void,
  { immediate = true, keepsOld = true, isOutdated = () => false }: PartOptions = {},
) {
  const state = ref<RecordState>('loading')
  let latest: Promise<boolean> | undefined
  let request: ReturnType<typeof startLoad<{ data: Loaded }>> | undefined
  const begin = useLatest()
  const read = useReads()

  async function loadOnce(): Promise<boolean> {
    const isLatest = begin()
    if (!keepsOld || state.value !== 'ready') state.value = 'loading'
    try {
      request = read(() => startLoad(fetchData))
      const { data } = await request.response
      if (!isLatest()) return false
      take(data)
      state.value = 'ready'
      return true
    } catch (failure) {
      if (isLatest() && (state.value === 'loading' || isOutdated())) state.value = failedLoad(failure)
      return false
    }
  }

  const load = () => (latest = loadOnce())
  /** A tap waits for the present load: whenever the latest request gets too old, sends one more (`startLoad`). */
  const hurry = () => void request?.hurry()
  /** Waits for data that a tap needs, and loads again if the last load has failed. Returns whether the data is there. */
  async function ensureLoaded(): Promise<boolean> {
    if (state.value === 'ready') return true
    hurry()
    if (await latest) return true
    const again = load()
    hurry()
    return again
  }

  if (immediate) void load()
  return { state: shallowReadonly(state), load, hurry, ensureLoaded }
}
