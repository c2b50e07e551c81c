// Count-downs are kept by name, not by page: when a page is opened again, its count-down is still running.
const ends = new Map<string, number>()

/** Returns the remaining seconds, rounded up; 0 if no count-down is running. */
export const secondsLeft = (name: string) => Math.max(0, Math.ceil(((ends.get(name) ?? 0) - Date.now()) / 1000))

export const startCountDown = (name: string, seconds: number) => void ends.set(name, Date.now() + seconds * 1000)
