interface Store {
  /** Returns the value as it is stored; null if there is none. */
  text(key: string): string | null
  get<T = unknown>(key: string): T | ''
  /** Stores a value. Returns whether the value survives a restart. */
  set(key: string, value: unknown): boolean
  remove(key: string): void
  clear(): void
  /** Returns all values as they are stored. */
  texts(): string[]
  /** Shields the key from other windows: if another window writes under this key, this window keeps its own value. */
  keepFromOthers(key: string): void
}

/** Creates a synchronous store of JSON values. Values that no longer fit on the device stay in memory for this run. */
function createStore(prefix: string): Store {
  /** Values that are kept in memory; null: removed. */
  const inMemory = new Map<string, string | null>()
  const keptFromOthers = new Set<string>()

  function readText(key: string): string | null {
    const text = inMemory.get(key)
    if (text !== undefined) return text
    try {
      return localStorage.getItem(prefix + key)
    } catch {
      return null
    }
  }

  function remove(key: string) {
    if (keptFromOthers.has(key)) inMemory.set(key, null)
    else inMemory.delete(key)
    try {
      localStorage.removeItem(prefix + key)
    } catch {
      // a store that can't be reached holds nothing
    }
  }

  return {
    text: readText,
    get<T>(key: string): T | '' {
      const text = readText(key)
      if (text === null) return ''
      try {
        return JSON.parse(text) as T
      } catch {
        return ''
      }
    },
    set(key, value) {
      remove(key)
      const text = JSON.stringify(value)
      if (text === undefined) return true
      if (keptFromOthers.has(key)) inMemory.set(key, text)
      try {
        localStorage.setItem(prefix + key, text)
        return true
      } catch {
        inMemory.set(key, text)
        return false
      }
    },
    remove,
    clear() {
      inMemory.clear()
      try {
        Object.keys(localStorage)
          .filter((key) => key.startsWith(prefix))
          .forEach((key) => localStorage.removeItem(key))
      } catch {
        // a store that can't be reached holds nothing
      }
    },
    texts: () => [
      ...[...inMemory.values()].map((text) => text ?? ''),
      ...Object.keys(localStorage)
        .filter((key) => key.startsWith(prefix))
        .map((key) => localStorage.getItem(key) ?? ''),
    ],
    keepFromOthers: (key) => void keptFromOthers.add(key),
  }
}

const session = createStore('corvane:')

export const getStorage = session.get
export const setStorage = session.set
export const removeStorage = session.remove
export const clearStorage = session.clear
export const keepFromOthers = session.keepFromOthers

/**
 * Gives access to a long list that is read often. Its text is parsed only after a change. All readers share the parsed list, so it
 * must never be changed in place.
 */
export function storedList<Entry>(key: string) {
  let known: { text: string | null; entries: Entry[] } = { text: null, entries: [] }
  return {
    read(): Entry[] {
      const text = session.text(key)
      if (text !== known.text) {
        const stored = session.get<Entry[]>(key)
        known = { text, entries: Array.isArray(stored) ? stored : [] }
      }
      return known.entries
    },
    /** Stores the list. Returns whether the list survives a restart. */
    write(entries: Entry[]): boolean {
      const fits = session.set(key, entries)
      known = { text: session.text(key), entries }
      return fits
    },
  }
}

const keysOfThisRun = 'keysOfThisRun'

/** Keeps a value until the app starts anew. */
export function setStorageForThisRun(key: string, value: unknown): void {
  setStorage(keysOfThisRun, [...new Set(getStorage<string[]>(keysOfThisRun) || []).add(key)])
  setStorage(key, value)
}

/** Removes the values that were kept for the last run only. Call at the start of the app. */
export function dropLastRun(): void {
  for (const key of getStorage<string[]>(keysOfThisRun) || []) removeStorage(key)
  removeStorage(keysOfThisRun)
}

/**
 * Returns those texts that no stored value contains any more, such as addresses of photos that can be removed. Doesn't search
 * `lastingStorage`.
 */
export function notNamedInStorage(texts: string[]): string[] {
  const values = texts.length ? session.texts() : []
  return texts.filter((text) => !values.some((value) => value.includes(text)))
}

/** Store for values that belong to the device and not to a session: `clearStorage` spares them. */
export const lastingStorage: Pick<Store, 'get' | 'set' | 'remove'> = createStore('corvane-device:')
