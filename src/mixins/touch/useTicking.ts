import { onScopeDispose } from 'vue'
import { onHide, onShow } from '@/runtime'

/** Runs the action every `ms` milliseconds while the page is visible, for the first time after `ms`. */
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
