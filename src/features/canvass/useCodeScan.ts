import { scanOnce, startScanKeyListener, stopScanKeyListener } from '@/common/native/scanner'
import { onShow, onUnload, useUncovered } from '@/runtime'

/** Returns a function that scans a code. On a terminal the scan keys do the same while the page is on top. */
export function useCodeScan(take: (code: string) => void): () => void {
  const isUncovered = useUncovered()
  // A scan without a result leaves the present code as it is.
  const takeRead = (code?: string) => code?.trim() && isUncovered() && take(code.trim())
  onShow(() => void startScanKeyListener(takeRead))
  onUnload(() => void stopScanKeyListener())
  return () => scanOnce(takeRead)
}
