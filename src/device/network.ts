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
/**
 * Last state that the listeners know. Android reports the network again, unchanged, whenever the user returns to the app: such a
 * report isn't passed on.
 */
let lastState: string | undefined

/** Number of reports so far: a newer report makes the check of an older one void. */
let reports = 0

/**
 * Returns a text that tells one state from another. Without a connection the type doesn't count: after a dead zone, Android reports "not
 * connected" with the type of the new network until it has checked this network.
 */
const markOf = ({ connected, connectionType }: ConnectionStatus) => (connected ? connectionType : 'not connected')

/** Returns "wifi", "cellular", "unknown" or "none". A simulated phone may also have "4g" and the like. */
export async function networkType(): Promise<string> {
  if (!inShell) return phone.network
  const status = await tryPluginInTime(({ Network }) => Network.getStatus())
  // Notes only the first status. A later status may contain a change: if it were noted here, `takeReport` would no longer tell the
  // listeners.
  if (status && hearsShell) lastState ??= markOf(status)
  return status?.connectionType ?? 'unknown'
}

/**
 * Tells the listeners of a change. A lost network is checked once more after a second: if the phone saves power or data, Android blocks
 * the app in the background, reports "none" when the user returns, and lifts the block a moment later without a report.
 */
async function takeReport(reported: ConnectionStatus): Promise<void> {
  const report = ++reports
  let status = reported
  if (!reported.connected) {
    await new Promise((resolve) => setTimeout(resolve, 1000))
    status = (await tryPluginInTime(({ Network }) => Network.getStatus())) ?? reported
    if (report !== reports) return
  }
  if (markOf(status) === lastState) return
  lastState = markOf(status)
  shellChanges.emit('change', statusOf(status))
}

/**
 * Adds a listener. All listeners share one listener of the plugin: adding another one takes a moment, and a change in this moment
 * would be missed.
 */
function onShellNetworkChange(handler: (status: NetworkStatus) => void): () => void {
  if (!hearsShell) {
    hearsShell = true
    listenToPlugin(({ Network }) => Network.addListener('networkStatusChange', (status) => void takeReport(status)))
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

/** Returns true if the network is probably good enough to upload photos and records. */
export const isGoodNetwork = ({ isConnected = true, networkType: type }: Partial<NetworkStatus>): boolean =>
  isConnected && !['none', '1g', '2g', '3g'].includes(type ?? '')
