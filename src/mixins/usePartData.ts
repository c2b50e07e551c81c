import { ref, shallowReadonly } from 'vue'
import { useLatest } from '@/runtime'
import { failedLoad, type RecordState } from './recordState'

/**
 * What a part of a page loads quietly, at first and whenever `load` is called, which answers whether it came. It keeps
 * what it had when a load fails, and only the answer to the last question counts. `immediate: false`: the page begins.
 */
export function usePartData<Loaded>(ask: () => Promise<{ data: Loaded }>, take: (loaded: Loaded) => void, { immediate = true, keepsOld = true }: {
  immediate?: boolean
  /** false: what was there belongs to another question, and counts for nothing as soon as the next one is asked. */
  keepsOld?: boolean
} = {}) {
  const state = ref<RecordState>('loading')
  const begin = useLatest()

  async function load(): Promise<boolean> {
    const stands = begin()
    if (!keepsOld || state.value !== 'ready') state.value = 'loading'
    try {
      const { data } = await ask()
      if (!stands()) return false
      take(data)
      state.value = 'ready'
      return true
    } catch (failure) {
      if (stands() && state.value === 'loading') state.value = failedLoad(failure)
      return false
    }
  }

  if (immediate) void load()
  return { state: shallowReadonly(state), load }
}
