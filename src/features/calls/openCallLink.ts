import { openInBrowser } from '@/device/webPages'
import { systemInfo } from '@/device/system'

/** Opens a link of the call centre. Does nothing on HarmonyOS: the targets of these links exist for Android and iOS only. */
export const openCallLink = (address: string) => void (systemInfo().platform !== 'harmonyos' && openInBrowser(address))
