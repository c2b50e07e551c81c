import { onScopeDispose, readonly, ref } from 'vue'
import { secondsLeft, startCountDown } from '@/common/utils/countDowns'

/** Seconds until something may be asked for again, under a name of its own. */
export function useCountDown(name: string, seconds = 60) {
  const left = ref(secondsLeft(name))
  let timer: ReturnType<typeof setInterval> | undefined

  function tick() {
    left.value = secondsLeft(name)
    if (!left.value) clearInterval(timer)
  }

  function run() {
    clearInterval(timer)
    timer = setInterval(tick, 250)
  }

  function start() {
    startCountDown(name, seconds)
    tick()
    run()
  }

  if (left.value) run()
  onScopeDispose(() => clearInterval(timer))
  return { left: readonly(left), start }
}
