import { onReturn, onShow, onUnload } from './lifecycle'
import { type Page, usePage } from './page'
import { livingPages, topPage } from './stack'
import { getStorage, keepFromOthers, removeStorage, setStorage, setStorageForThisRun } from './storage'

interface Place {
  puts: number
  /** The page that has asked for an answer. */
  asker?: Page
  isForAnswers: boolean
  /** What is to lie here again, see `keepHandedOver`. */
  kept: Set<{ value: unknown }>
}

/** By key: what hands on and what answers may share one. */
const places = new Map<string, Place>()

function placeOf(key: string): Place {
  const place = places.get(key) ?? { puts: 0, asker: undefined, isForAnswers: false, kept: new Set() }
  places.set(key, place)
  keepFromOthers(key)
  return place
}

/**
 * Hands a record to the page that is opened next, too large for its address. Both sides share one of these:
 * `export const personToEdit = handOver<Person>('ModifyOwnerInfo')`.
 */
export function handOver<Value>(key: string) {
  const place = placeOf(key)
  return {
    /** Without a value nothing is there for the page. */
    put(value?: Value): void {
      place.puts++
      setStorage(key, value)
    },
    /** For the setup of the page. The record stays until the page closes, so that it is there when the browser loads the page anew. */
    take(): Value | undefined {
      const own = place.puts
      // The next page may have got its record already.
      onUnload(() => own === place.puts && removeStorage(key))
      return valueUnder<Value>(key)
    },
    /** What the page that took the record has made of it since; it still goes with that page. */
    update: (value: Value) => setStorage(key, value),
    /** What has come of the record, also late, when pages that came by themselves have its place. */
    amend(change: (value?: Value) => Value | undefined): void {
      setStorage(key, change(valueUnder(key)))
      for (const note of place.kept) note.value = change(note.value as Value | undefined)
    },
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
  const place = placeOf(key)
  place.isForAnswers = true
  return {
    /** To be called just before the page is opened that is to answer. */
    ask(): void {
      removeStorage(key)
      place.asker = topPage()
    },
    put: (value: Value) => setStorageForThisRun(key, value),
    clear: () => removeStorage(key),
    /** For the setup of the page that asks. When `take` says false, the answer is meant for another part of the page and stays. */
    onAnswer(take: (answer: Value) => unknown): void {
      const page = usePage()
      const hear = () => {
        const answer = page === place.asker ? valueUnder<Value>(key) : undefined
        if (answer !== undefined && take(answer) !== false) removeStorage(key)
      }
      onShow(hear)
      // The server's reply, and with it the answer, may come when the user is back already.
      onReturn(hear)
    },
  }
}

/**
 * For a page that comes by itself above what the user is doing, right before it shows: what the pages below have handed to each
 * other lies there again as he comes back to one of them, unless `stillHolds` says no by then.
 */
export function keepHandedOver(stillHolds: () => boolean): void {
  const pages = livingPages.value
  const notes = [...places].map(([key, place]) => {
    const { puts, asker } = place
    const note = { key, place, puts, asker, value: valueUnder(key) }
    place.kept.add(note)
    return note
  })
  const forget = () => notes.forEach((note) => note.place.kept.delete(note))
  topPage()?.hooks.unload.push(forget)
  const putBack = () => {
    pages.forEach(({ hooks }) => hooks.show.splice(hooks.show.indexOf(putBack), 1))
    forget()
    if (!stillHolds()) return
    for (const { key, place, puts, asker, value } of notes) {
      // An answer that has come meanwhile stays.
      if (place.isForAnswers && place.asker === asker) continue
      Object.assign(place, { puts, asker })
      setStorage(key, value)
    }
  }
  // Before the hooks of the page itself.
  pages.forEach(({ hooks }) => hooks.show.unshift(putBack))
}

function valueUnder<Value>(key: string): Value | undefined {
  const value = getStorage<Value>(key)
  return value === '' ? undefined : value
}
