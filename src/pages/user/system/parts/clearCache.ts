import { openCache } from '@/device/cache'
import { systemInfo } from '@/device/system'
import { busy, clearStorage, getStorage, setStorage, toast } from '@/runtime'

/** Storage keys that are kept: the login and its data, the postponed upgrade, and the number for calls. */
const spared = ['token', 'userInfo', 'orgInfo', 'opMode', 'cid', 'app_update_close', 'voice_syh_caller', 'APP_USER_FUNC_INFO']

/** Clears the storage of the session except for the `spared` keys, then the phone's cache of this app. */
export async function clearCache(): Promise<void> {
  const overlay = busy()
  try {
    clearStore()
    const cache = await openCache()
    if (systemInfo().platform === 'android') {
      await removeEach(cache, overlay.end)
    } else {
      await cache.clear()
      sayCleared()
    }
  } finally {
    overlay.end()
  }
}

function clearStore() {
  const kept = spared.map((key) => [key, getStorage(key)] as const).filter(([, value]) => value !== '')
  clearStorage()
  for (const [key, value] of kept) setStorage(key, value)
}

async function removeEach(cache: Awaited<ReturnType<typeof openCache>>, begun: () => void) {
  const entries = await cache.list()
  if (!entries.length) {
    await new Promise((resolve) => setTimeout(resolve, 1000))
    sayCleared()
  }
  for (const entry of entries) {
    begun()
    try {
      await cache.remove(entry)
      if (entry.isFolder) sayCleared()
    } catch (failure) {
      console.warn('[cache]', entry.name, failure)
    }
  }
}

const sayCleared = () => void toast('清除成功', { icon: 'success', duration: 1500 })
