import type { AndroidSettings, IOSSettings } from 'capacitor-native-settings'
import { lastingStorage } from '@/runtime'
import { askPhone, tellPhone } from './browser/phone'
import type { PermissionAnswer } from './contract'
import { deviceFacts } from './deviceFacts'
import { askPlugin, inShell } from './shell/bridge'

type PermissionState = 'granted' | 'denied' | 'undetermined'

/** Results of the permission requests of this run; in a phone package, also of earlier runs. */
const answers: Record<string, PermissionState> = (inShell && lastingStorage.get<Record<string, PermissionState>>('permissions')) || {}

/**
 * Requests Android permissions by their full names, joined by ",". Returns 1 if all are granted, 0 if any is refused, and -1 if any is
 * refused for ever. Never rejects.
 */
export async function requestPermission(names: string): Promise<PermissionAnswer> {
  const answer = await askForAll(names).catch((): PermissionAnswer => 0)
  names.split(',').forEach((name) => (answers[name] = answer === 1 ? 'granted' : 'denied'))
  if (inShell) lastingStorage.set('permissions', answers)
  return answer
}

async function askForAll(names: string): Promise<PermissionAnswer> {
  if (!inShell) return askPhone('permission', 'request', { names }, () => 1)
  return (await import('./shell/permissions')).askShellForPermissions(names.split(','))
}

export const permissionState = (name: string): PermissionState => answers[name] ?? 'undetermined'

/** Opens the app's page in the phone's settings. */
export function openAppSettings(): void {
  if (!inShell) return tellPhone('permission', 'settings')
  const page = { optionAndroid: 'application_details' as AndroidSettings, optionIOS: 'app' as IOSSettings }
  askPlugin(({ NativeSettings }) => NativeSettings.open(page)).catch(console.warn)
}

/** Returns Android's API level, and the level for which the app was built. A level that can't be read is null. */
export const androidLevels = (): { sdk: number | null; targetSdk: number | null } => deviceFacts()
