import type { CapacitorBarcodeScannerAndroidScanningLibrary } from '@capacitor/barcode-scanner'
import { openPopup } from '@/runtime'
import { phone } from './browser/phone'
import { askPlugin, inShell } from './shell/bridge'

// Options of the scanner plugin. An iPhone refuses to scan if `hint` or any member of `look` is missing.
const qrCode = 0
const anyCode = 17
const look = { scanInstructions: '将码放入框内，即可自动扫描', scanButton: false, cameraDirection: 1, scanOrientation: 1 }
const android = { scanningLibrary: 'zxing' as CapacitorBarcodeScannerAndroidScanningLibrary }

/** Scans a code and returns its text; "" if nothing was read, null if the user cancelled. */
export async function scanCode({ onlyQrCode = false }: { onlyQrCode?: boolean } = {}): Promise<string | null> {
  if (!inShell) return playScan()
  const options = { ...look, android, hint: onlyQrCode ? qrCode : anyCode }
  try {
    return (await askPlugin(({ BarcodeScanner }) => BarcodeScanner.scanBarcode(options))).ScanResult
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
