import { openPopup } from '@/runtime'
import { phone } from './browser/phone'
import { inShell, shellPlugins } from './shell/bridge'

// The scanner plugin's own numbers.
const qrCode = 0
const anyCode = 17

/** The text of a code; "" when nothing was read, null when the user cancelled. */
export async function scanCode({ onlyQrCode = false }: { onlyQrCode?: boolean } = {}): Promise<string | null> {
  if (!inShell) return playScan()
  const { BarcodeScanner } = await shellPlugins()
  try {
    return (await BarcodeScanner.scanBarcode({ hint: onlyQrCode ? qrCode : anyCode })).ScanResult
  } catch (error) {
    if (/cancel/i.test((error as Error).message)) return null
    throw error
  }
}

async function playScan(): Promise<string | null> {
  const code = phone.scan
  phone.scan = undefined
  if (code !== undefined) return code
  return openPopup(() => import('./browser/scan-field.vue'), {}, null)
}
