import { openInBrowser } from '@/device/webPages'
import { systemInfo } from '@/device/system'

/** What the links of the call centre lead to exists for Android and iOS only. */
export const openCallLink = (address: string) => void (systemInfo().platform !== 'harmonyos' && openInBrowser(address))
