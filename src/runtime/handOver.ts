import { onReturn, onShow, onUnload } from './lifecycle'
import { type Page, usePage } from './page'
import { livingPages, topPage } from './stack'
import { getStorage, keepFromOthers, removeStorage, setStorage, setStorageForThisRun } from './storage'

interface Place {
  puts: number
  /** Page that has asked for an answer. */
  asker?: Page
  isForAnswers: boolean
  /** Values that are put back later, see `keepHandedOver`. */
  kept: Set<{ value: unknown }>
}

/** State per storage key. A `handOver` and a `handBack` may use the same key. */
const places = new Map<string, Place>()

function placeOf(key: string): Place {
  const place = places.get(key) ?? { puts: 0, asker: undefined, isForAnswers: false, kept: new Set() }
  places.set(key, place)
  keepFromOthers(key)
  return place
}

/**
 * Hands a record that is too large for an address to the page that is opened next. Both pages share one constant:
 * `export const personToEdit = handOver<Person>('ModifyOwnerInfo')`.
 */
export function handOver<Value>(key: string) {
  const place = placeOf(key)
  return {
    /** Stores the record for the next page. Without a value the next page gets no record. */
    put(value?: Value): void {
      place.puts++
      setStorage(key, value)
    },
    /**
     * Returns the record. Call in the setup of the opened page. The record stays stored until the page closes, and so survives a
     * reload in the browser.
     */
    take(): Value | undefined {
      const own = place.puts
      // If another record has been put since, this other record belongs to the next page and stays.
      onUnload(() => own === place.puts && removeStorage(key))
      return valueUnder<Value>(key)
    },
    /**
     * Replaces the record after a page has changed it. If this page got the record by `take`, the new record is removed when the page
     * closes.
     */
    update: (value: Value) => setStorage(key, value),
    /**
     * Changes the stored record. Also changes the copies that `keepHandedOver` puts back when the user returns from the page of a
     * notification.
     */
    amend(change: (value?: Value) => Value | undefined): void {
      setStorage(key, change(valueUnder(key)))
      for (const note of place.kept) note.value = change(note.value as Value | undefined)
    },
    /** Returns the record and leaves it stored, for several pages that work on the same record. */
    read: () => valueUnder<Value>(key),
  }
}

/**
 * Hands an answer back to the page that asked for it. Both pages share one constant:
 * `export const signature = handBack<string>('signaureUrlInfo')`. Only the page that has asked gets the answer, and no answer
 * survives a restart of the app.
 */
export function handBack<Value>(key: string) {
  const place = placeOf(key)
  place.isForAnswers = true
  return {
    /** Notes that this page waits for an answer. Call right before opening the page that answers. */
    ask(): void {
      removeStorage(key)
      place.asker = topPage()
    },
    put: (value: Value) => setStorageForThisRun(key, value),
    clear: () => removeStorage(key),
    /**
     * Calls `take` with the answer. For the setup of the page that asks. If `take` returns false, the answer is meant for another
     * part of the page and stays.
     */
    onAnswer(take: (answer: Value) => unknown): void {
      const page = usePage()
      const hear = () => {
        const answer = page === place.asker ? valueUnder<Value>(key) : undefined
        if (answer !== undefined && take(answer) !== false) removeStorage(key)
      }
      onShow(hear)
      // Also listens when the page loads again: an answer may come with a response that arrives after the user has returned.
      onReturn(hear)
    },
  }
}

/**
 * Protects the records and answers of the open pages from a page that the app opens by itself, for instance from a notification. That
 * page may overwrite them, so they are put back when the user returns to one of the open pages, unless `stillHolds` returns false by
 * then. That page also can't close the page that it covers: the user may be writing there. Call in `arrive` of `navigateTo`.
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
  const covered = topPage()
  covered?.hooks.unload.push(forget)
  if (covered) covered.isInterrupted = true
  const putBack = () => {
    pages.forEach(({ hooks }) => hooks.show.splice(hooks.show.indexOf(putBack), 1))
    forget()
    if (!stillHolds()) return
    for (const { key, place, puts, asker, value } of notes) {
      // No other page has asked meanwhile, so an answer that has arrived stays.
      if (place.isForAnswers && place.asker === asker) continue
      Object.assign(place, { puts, asker })
      setStorage(key, value)
    }
  }
  // The values are put back before the hooks of the page itself run.
  pages.forEach(({ hooks }) => hooks.show.unshift(putBack))
}

function valueUnder<Value>(key: string): Value | undefined {
  const value = getStorage<Value>(key)
  return value === '' ? undefined : value
}
