import { computed, onScopeDispose, readonly, ref } from 'vue'
import { secondsLeft, startCountDown } from '@/common/utils/countDowns'

/** Counts the seconds until the user may ask for something again. The count-down of a `name` goes on when the page closes. */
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

/** Counts the seconds until the user may ask for another code by SMS. `tips`: the text of the button that asks for a code. */
export function useCodeCountDown(name: string, seconds?: number, countingText = (left: number) => `${left}秒重新获取`) {
  const { left, start } = useCountDown(name, seconds)
  const hasCounted = ref(left.value > 0)
  const tips = computed(() => (left.value ? countingText(left.value) : hasCounted.value ? '重新获取' : '获取验证码'))
  return {
    left,
    tips,
    start() {
      hasCounted.value = true
      start()
    },
  }
}
