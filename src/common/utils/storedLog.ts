import { getStorage, setStorage } from '@/runtime'

const kept = 80

/** Adds an entry to a diagnostic log in local storage. The log keeps the newest 80 entries. Never throws. */
export function appendStoredLog(key: string, entry: object): void {
  try {
    const stored = getStorage<object[]>(key)
    setStorage(key, [...(Array.isArray(stored) ? stored : []), entry].slice(-kept))
  } catch (error) {
    console.warn(`[${key}] write failed`, error)
  }
}
