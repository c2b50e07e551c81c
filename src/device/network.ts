import type { ConnectionStatus } from '@capacitor/network'
import { phone, phoneEvents } from './browser/phone'
import { inShell, listenToPlugin, tryPluginInTime } from './shell/bridge'

export interface NetworkStatus {
  isConnected: boolean
  networkType: string
}

const statusOf = ({ connected, connectionType }: ConnectionStatus): NetworkStatus => ({
  isConnected: connected,
  networkType: connectionType,
})

/** "wifi", "4g" ..., "unknown", or "none". */
export async function networkType(): Promise<string> {
  if (!inShell) return phone.network
  return (await tryPluginInTime(({ Network }) => Network.getStatus()))?.connectionType ?? 'unknown'
}

export function onNetworkChange(handler: (status: NetworkStatus) => void): () => void {
  if (inShell) {
    return listenToPlugin(({ Network }) => Network.addListener('networkStatusChange', (status) => handler(statusOf(status))))
  }
  const tell = () => handler({ isConnected: phone.network !== 'none', networkType: phone.network })
  phoneEvents.on('network', tell)
  addEventListener('online', tell)
  addEventListener('offline', tell)
  return () => {
    phoneEvents.off('network', tell)
    removeEventListener('online', tell)
    removeEventListener('offline', tell)
  }
}

/** Whether photos and records can be expected to get through. */
export const isGoodNetwork = ({ isConnected = true, networkType: type }: Partial<NetworkStatus>): boolean =>
  isConnected && !['none', '1g', '2g', '3g'].includes(type ?? '')
