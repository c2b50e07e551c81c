// A count-down belongs to what it holds back, not to a page: opened again, the page finds it still running.
const ends = new Map<string, number>()

/** Whole seconds that are left; 0 when there is none. */
export const secondsLeft = (name: string) => Math.max(0, Math.ceil(((ends.get(name) ?? 0) - Date.now()) / 1000))

export const startCountDown = (name: string, seconds: number) => void ends.set(name, Date.now() + seconds * 1000)
