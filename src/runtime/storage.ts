interface Store {
  /** As it is stored; null: there is none. */
  text(key: string): string | null
  get<T = unknown>(key: string): T | ''
  /** Whether it is still there after a restart. */
  set(key: string, value: unknown): boolean
  remove(key: string): void
  clear(): void
  /** All values as they are stored. */
  texts(): string[]
  /** From now on another window that writes under this key changes nothing of what this one has left there. */
  keepFromOthers(key: string): void
}

/** A synchronous store of JSON values. What no longer fits on the device lives in memory for this run. */
function createStore(prefix: string): Store {
  /** null: removed. */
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
        // as above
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

/** A long list that is read often: parsed once, as long as its text is the same. All who read it share it: it is never changed in place. */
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
    /** Whether it is still there after a restart. */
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

/** To be called at the start. */
export function dropLastRun(): void {
  for (const key of getStorage<string[]>(keysOfThisRun) || []) removeStorage(key)
  removeStorage(keysOfThisRun)
}

/** Which of the texts no value names any more. */
export function notNamedInStorage(texts: string[]): string[] {
  const values = texts.length ? session.texts() : []
  return texts.filter((text) => !values.some((value) => value.includes(text)))
}

/** What belongs to the device and not to a session: spared by `clearStorage`. */
export const lastingStorage: Pick<Store, 'get' | 'set' | 'remove'> = createStore('corvane-device:')
