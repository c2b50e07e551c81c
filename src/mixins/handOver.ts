import { getStorage, removeStorage, setStorage } from '@/runtime'

/**
 * Hands a record to another page, too large for an address. Both sides share one of these:
 * `export const chosenPerson = handOver<Person>('OnlineSettingPersonSelectCode')`.
 */
export function handOver<Value>(key: string) {
  return {
    put: (value: Value) => setStorage(key, value),
    /** What was put, once; undefined when there is nothing. */
    take(): Value | undefined {
      const value = getStorage<Value>(key)
      removeStorage(key)
      return value === '' ? undefined : value
    },
    /** The same, left in its place: the page finds it again when the browser loads it anew, and clears it as it goes. */
    peek(): Value | undefined {
      const value = getStorage<Value>(key)
      return value === '' ? undefined : value
    },
    /** To be called before a page is opened for an answer: one left over from another record must not be taken for this one. */
    clear: () => removeStorage(key),
  }
}
