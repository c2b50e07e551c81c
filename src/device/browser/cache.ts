import type { AppCache, CacheEntry } from '../contract'
import { askPhone } from './phone'

let entries: CacheEntry[] = [
  { name: 'images', isFolder: true },
  { name: 'preview.pdf', isFolder: false },
]

/** Simulated cache: full at each start, empty after it was cleared. */
export const playedCache: AppCache = {
  list: () => askPhone('cache', 'list', {}, () => entries),
  remove: (entry) => askPhone('cache', 'remove', entry, () => void (entries = entries.filter(({ name }) => name !== entry.name))),
  clear: () => askPhone('cache', 'clear', {}, () => void (entries = [])),
}
