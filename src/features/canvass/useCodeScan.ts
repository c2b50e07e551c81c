import { scanOnce, startScanKeyListener, stopScanKeyListener } from '@/common/native/scanner'
import { onShow, onUnload } from '@/runtime'

/** Gives what reads one code. On a terminal the scan keys do the same as long as the page is there. */
export function useCodeScan(take: (code: string) => void): () => void {
  // A scan that reads nothing leaves what is there.
  const takeRead = (code?: string) => code?.trim() && take(code.trim())
  onShow(() => void startScanKeyListener(takeRead))
  onUnload(() => void stopScanKeyListener())
  return () => scanOnce(takeRead)
}
