import { tellCameraFailure } from '@/common/permission'
import { withCameraPermission } from '@/common/permission/permissionServices'
import type { PluginAnswer } from '@/device/contract'
import { onHardwareKey } from '@/device/keys'
import { loadNativePlugin, type NativePlugin } from '@/device/plugin'
import { scanCode } from '@/device/scan'
import { isPdaTerminal } from '@/device/system'
import { toast } from '@/runtime'

type CodeHandler = (code: string) => void

const scanKeys = new Set([134, 136, 137, 303, 305])

let scanner: NativePlugin | null = null
let stopListening: (() => void) | undefined
/** The running scan. Each scan has its own object, so that the timer of an old scan can't end a newer scan. */
let running: object | undefined

/** Wakes the terminal's scanner, so that it is ready before the first scan. */
export function initScanner(): void {
  scanner ??= loadNativePlugin('Vexa-Scanner')
  setTimeout(() => scanner?.init({}), 100)
}

export function openNativeScanner(handler?: CodeHandler, options: Record<string, unknown> = {}): void {
  if (!scanner) initScanner()
  const scan = (running = {})
  const end = () => {
    if (running === scan) running = undefined
  }
  setTimeout(() => {
    scanner?.open(options, (answer: PluginAnswer) => {
      end()
      handler?.((answer.data as { scanCode?: string } | undefined)?.scanCode ?? '')
    })
  }, 200)
  setTimeout(end, 4500)
}

/**
 * Reads codes with the terminal's scan keys, until `stopScanKeyListener` or the next call of this function. Returns false on a phone,
 * which has no scan keys.
 */
export function startScanKeyListener(handler: CodeHandler): boolean {
  if (!isPdaTerminal()) return false
  stopScanKeyListener()
  stopListening = onHardwareKey(({ keyCode }) => {
    if (scanKeys.has(keyCode) && !running) openNativeScanner(handler)
  })
  return true
}

export function stopScanKeyListener(then?: () => void): boolean {
  if (!isPdaTerminal()) return false
  stopListening?.()
  stopListening = undefined
  then?.()
  return true
}

/** Reads a code after a tap on a scan button. */
export function scanOnce(handler: CodeHandler): void {
  if (!isPdaTerminal()) setTimeout(() => withCameraPermission(() => scanWithCamera(handler)), 100)
  else if (!running) openNativeScanner(handler, { needOpen: 'true' })
}

/** Reads a QR code with the camera, also on terminals. */
export const scanQrCode = (handler: CodeHandler): void =>
  void withCameraPermission(() => scanWithCamera(handler, { onlyQrCode: true })).catch(() => undefined)

async function scanWithCamera(handler: CodeHandler, options?: { onlyQrCode: boolean }): Promise<void> {
  try {
    const code = await scanCode(options)
    if (code) handler(code)
    else if (code === '') void toast('扫码失败')
  } catch (error) {
    console.error('error', error)
    tellCameraFailure(error as Error, '扫码失败')
  }
}
