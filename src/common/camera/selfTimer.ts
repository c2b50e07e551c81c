import { ref } from 'vue'

/** Counts down to a shot. A second start during the countdown is ignored. */
export function createSelfTimer(onDue: () => void) {
  const secondsLeft = ref(0)
  let ticking: ReturnType<typeof setInterval> | undefined

  function stop() {
    clearInterval(ticking)
    secondsLeft.value = 0
  }

  function start(seconds = 5) {
    if (secondsLeft.value > 0) return
    secondsLeft.value = seconds
    ticking = setInterval(() => {
      secondsLeft.value -= 1
      if (secondsLeft.value > 0) return
      stop()
      onDue()
    }, 1000)
  }

  return { secondsLeft, start, stop }
}
