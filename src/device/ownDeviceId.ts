import { lastingStorage } from '@/runtime'
import { randomId } from './randomId'

const key = 'deviceId'

/** Returns the phone's id. If the phone tells no id, the last id is kept, so that no login takes the phone for another device. */
export function ownDeviceId(told?: string): string {
  const id = told || lastingStorage.get<string>(key) || randomId()
  lastingStorage.set(key, id)
  return id
}
