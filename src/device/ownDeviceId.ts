import { lastingStorage } from '@/runtime'
import { randomId } from './randomId'

const key = 'deviceId'

/** The id that the phone tells. One that tells none keeps its last one, so that no login takes it for another device. */
export function ownDeviceId(told?: string): string {
  const id = told || lastingStorage.get<string>(key) || randomId()
  lastingStorage.set(key, id)
  return id
}
