import { events } from '@/runtime'

/**
 * Keeps the screen on, so that the phone doesn't lock itself and suspend the app. Returns a function that lets the screen go dark
 * again. Old web views can't keep the screen on, and a phone with a low battery refuses: then nothing changes.
 */
export function keepScreenOn(): () => void {
  const locks: Promise<WakeLockSentinel | undefined>[] = []
  const request = async () => navigator.wakeLock?.request('screen')
  const ask = () => void locks.push(request().catch(() => undefined))
  // The phone ends the wake lock when the user leaves the app, so each return needs a new one.
  events.on('appReturned', ask)
  ask()
  return () => {
    events.off('appReturned', ask)
    locks.forEach((lock) => void lock.then((held) => held?.release()))
  }
}
