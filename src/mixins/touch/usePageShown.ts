import { ref, shallowReadonly } from 'vue'
import { onHide, onShow } from '@/runtime'

/** False while another page covers this one, or the app is away: what moves by itself rests then. */
export function usePageShown() {
  const shown = ref(true)
  onShow(() => void (shown.value = true))
  onHide(() => void (shown.value = false))
  return shallowReadonly(shown)
}
