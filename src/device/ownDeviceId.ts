import { lastingStorage } from '@/runtime'
import { randomId } from './randomId'

const key = 'deviceId'

/**
 * Returns the id by which the server recognises this phone. `told` is the phone's own id; without it the app keeps the last id, or
 * creates one.
 */
export function ownDeviceId(told?: string): string {
  const id = told || lastingStorage.get<string>(key) || randomId()
  lastingStorage.set(key, id)
  return id
}
