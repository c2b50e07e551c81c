import { onScopeDispose } from 'vue'
import { onHide, onShow } from '@/runtime'

/** Runs the action again and again while the page can be seen; it begins with the first span. */
export function useTicking(action: () => void, ms: number): void {
  let ticking: ReturnType<typeof setInterval> | undefined
  const stop = () => clearInterval(ticking)
  onShow(() => {
    stop()
    ticking = setInterval(action, ms)
  })
  onHide(stop)
  onScopeDispose(stop)
}
