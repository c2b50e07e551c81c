import { lastingStorage } from '@/runtime'
import { randomId } from './randomId'

/** For a phone that has no id to tell. */
export function ownDeviceId(): string {
  const known = lastingStorage.get<string>('deviceId')
  if (known) return known
  const id = randomId()
  lastingStorage.set('deviceId', id)
  return id
}
