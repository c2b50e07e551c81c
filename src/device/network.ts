import type { ConnectionStatus } from '@capacitor/network'
import { createEventBus } from '@/runtime'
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

const shellChanges = createEventBus()
let hearsShell = false

/** The plugin is asked once for all: whoever asked it anew would miss what changes until it has heard of that. */
function onShellNetworkChange(handler: (status: NetworkStatus) => void): () => void {
  if (!hearsShell) {
    hearsShell = true
    listenToPlugin(({ Network }) => Network.addListener('networkStatusChange', (status) => shellChanges.emit('change', statusOf(status))))
  }
  shellChanges.on('change', handler)
  return () => shellChanges.off('change', handler)
}

export function onNetworkChange(handler: (status: NetworkStatus) => void): () => void {
  if (inShell) return onShellNetworkChange(handler)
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
