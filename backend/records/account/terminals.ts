import type { TerminalRecord } from '@/common/api/app'
import { collection } from '../../collection'

/** A device on which a user has logged in. */
export interface Terminal extends Required<TerminalRecord> {
  deviceId: string
}

export const terminals = collection<Terminal>(() => [])

/** Devices that receive the push messages for a user. */
export const pushDevices = collection<{ opId: number; pushClientId: string; uniDeviceId: string }>(() => [])
