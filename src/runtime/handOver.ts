import { onReturn, onShow, onUnload } from './lifecycle'
import { type Page, usePage } from './page'
import { topPage } from './stack'
import { getStorage, removeStorage, setStorage, setStorageForThisRun } from './storage'

/**
 * Hands a record to the page that is opened next, too large for its address. Both sides share one of these:
 * `export const personToEdit = handOver<Person>('ModifyOwnerInfo')`.
 */
export function handOver<Value>(key: string) {
  let puts = 0
  return {
    /** Without a value nothing is there for the page. */
    put(value?: Value): void {
      puts++
      setStorage(key, value)
    },
    /** For the setup of the page. The record stays until the page closes, so that it is there when the browser loads the page anew. */
    take(): Value | undefined {
      const own = puts
      // The next page may have got its record already.
      onUnload(() => own === puts && removeStorage(key))
      return valueUnder<Value>(key)
    },
    /** What the page that took the record has made of it since; it still goes with that page. */
    update: (value: Value) => setStorage(key, value),
    /** For one of several pages that work on the same record: it stays for those that follow. */
    read: () => valueUnder<Value>(key),
  }
}

/**
 * What a page gives back to the one that opened it for an answer. Both sides share one of these:
 * `export const signature = handBack<string>('signaureUrlInfo')`. Only the page that has asked gets the answer, and
 * none outlives the run of the app.
 */
export function handBack<Value>(key: string) {
  let asker: Page | undefined
  return {
    /** To be called just before the page is opened that is to answer. */
    ask(): void {
      removeStorage(key)
      asker = topPage()
    },
    put: (value: Value) => setStorageForThisRun(key, value),
    clear: () => removeStorage(key),
    /** For the setup of the page that asks. When `take` says false, the answer is meant for another part of the page and stays. */
    onAnswer(take: (answer: Value) => unknown): void {
      const page = usePage()
      const hear = () => {
        const answer = page === asker ? valueUnder<Value>(key) : undefined
        if (answer !== undefined && take(answer) !== false) removeStorage(key)
      }
      onShow(hear)
      // The server's reply, and with it the answer, may come when the user is back already.
      onReturn(hear)
    },
  }
}

function valueUnder<Value>(key: string): Value | undefined {
  const value = getStorage<Value>(key)
  return value === '' ? undefined : value
}
