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

const shellChanges = createEventBus()
let hearsShell = false
/** What the listeners go by. Android reports the network anew, unchanged, whenever the user comes back to the app. */
let lastState: string | undefined

const markOf = ({ connected, connectionType }: ConnectionStatus) => `${connected} ${connectionType}`

/** "wifi", "4g" ..., "unknown", or "none". */
export async function networkType(): Promise<string> {
  if (!inShell) return phone.network
  const status = await tryPluginInTime(({ Network }) => Network.getStatus())
  // A later answer may be ahead of a change that the listeners are still to hear of.
  if (status && hearsShell) lastState ??= markOf(status)
  return status?.connectionType ?? 'unknown'
}

/** The plugin is asked once for all: whoever asked it anew would miss what changes until it has heard of that. */
function onShellNetworkChange(handler: (status: NetworkStatus) => void): () => void {
  if (!hearsShell) {
    hearsShell = true
    listenToPlugin(({ Network }) =>
      Network.addListener('networkStatusChange', (status) => {
        if (markOf(status) === lastState) return
        lastState = markOf(status)
        shellChanges.emit('change', statusOf(status))
      }),
    )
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
