import { ref, shallowReadonly } from 'vue'
import { onHide, onShow } from '@/runtime'

/** Returns a ref that is false while another page covers this page or the app is in the background, so that animations can pause. */
export function usePageShown() {
  const shown = ref(true)
  onShow(() => void (shown.value = true))
  onHide(() => void (shown.value = false))
  return shallowReadonly(shown)
}
