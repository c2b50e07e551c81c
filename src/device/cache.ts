/*
 * Chooses the cache by environment and loads only the chosen module.
 */
import type { AppCache } from './contract'
import { inShell } from './shell/bridge'

export const openCache = async (): Promise<AppCache> =>
  inShell ? (await import('./shell/cache')).shellCache : (await import('./browser/cache')).playedCache
