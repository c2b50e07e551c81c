import { ref, shallowReadonly } from 'vue'
import { onReturn, onShow, useLatest } from '@/runtime'
import { failedLoad, type RecordState } from './recordState'

/**
 * What a part of a page loads quietly, at first and whenever the page is shown again. It keeps what it had
 * when a load fails, and only the answer to the last question counts.
 */
export function useFreshData<Loaded>(ask: () => Promise<{ data: Loaded }>, take: (loaded: Loaded) => void) {
  const state = ref<RecordState>('loading')
  const begin = useLatest()

  async function load(): Promise<void> {
    const stands = begin()
    if (state.value !== 'ready') state.value = 'loading'
    try {
      const { data } = await ask()
      if (!stands()) return
      take(data)
      state.value = 'ready'
    } catch (failure) {
      if (stands() && state.value === 'loading') state.value = failedLoad(failure)
    }
  }

  void load()
  onReturn(load)
  onShow((why) => why === 'front' && load())
  return { state: shallowReadonly(state), load }
}
