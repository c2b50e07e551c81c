import { ref, shallowReadonly } from 'vue'
import { useLatest, useReads } from '@/runtime'
import { failedLoad, type RecordState } from './recordState'

export interface PartOptions {
  immediate?: boolean
  /** false: what was there belongs to another question, and counts for nothing as soon as the next one is asked. */
  keepsOld?: boolean
  /** Whether what is there has changed elsewhere, so that a load that fails shows its failure instead. */
  isOutdated?: () => boolean
}

/**
 * What a part of a page loads quietly, at first and whenever `load` is called, which answers whether it came. It keeps
 * what it had when a load fails, and only the answer to the last question counts. `immediate: false`: the page begins.
 */
export function usePartData<Loaded>(
  fetchData: () => Promise<{ data: Loaded }>,
  take: (loaded: Loaded) => void,
  { immediate = true, keepsOld = true, isOutdated = () => false }: PartOptions = {},
) {
  const state = ref<RecordState>('loading')
  let latest: Promise<boolean> | undefined
  const begin = useLatest()
  const read = useReads()

  async function loadOnce(): Promise<boolean> {
    const isLatest = begin()
    if (!keepsOld || state.value !== 'ready') state.value = 'loading'
    try {
      const { data } = await read(fetchData)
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
  /** For a tap that needs it: waits for the answer on its way, and asks again where none came. Answers whether it is there. */
  const known = async () => state.value === 'ready' || (await latest) || load()

  if (immediate) void load()
  return { state: shallowReadonly(state), load, known }
}
