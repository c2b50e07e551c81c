import { openInBrowser } from '@/device/webPages'
import { systemInfo } from '@/device/system'

/** Opens the page about a choice of a ballot, or the download page of the softphone. Does nothing on HarmonyOS. */
export const openCallLink = (address: string) => void (systemInfo().platform !== 'harmonyos' && openInBrowser(address))
