// A count-down belongs to what it holds back, not to a page: opened again, the page finds it still running.
const ends = new Map<string, number>()

/** Whole seconds that are left; 0 when there is none. */
export function secondsLeft(key: string, now = Date.now()): number {
  return Math.max(0, Math.ceil(((ends.get(key) ?? 0) - now) / 1000))
}

export function startCountDown(key: string, seconds: number, now = Date.now()): void {
  ends.set(key, now + seconds * 1000)
}
