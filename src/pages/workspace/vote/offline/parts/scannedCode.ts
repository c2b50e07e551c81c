import type { VoterHouse } from '@/common/api/pollElectors'
import { handOver } from '@/runtime'

const scannedCode = handOver<string>('OfflineVisitScanCode')

/** Stores the join code that was scanned on the house list, so that the visit form needn't scan the code again. */
export const keepScannedCode = (code: string) => code && scannedCode.put(code)
export const forgetScannedCode = () => scannedCode.put()

/**
 * Returns the scanned code if it belongs to this house, otherwise an empty text. If the house has only other codes, the scanned code
 * is forgotten.
 */
export function scannedCodeOf({ joinCode }: VoterHouse): string {
  if (!joinCode) return ''
  const scanned = scannedCode.read()?.toUpperCase()
  const own = String(joinCode)
    .split('、')
    .find((code) => code === scanned)
  if (!own) forgetScannedCode()
  return own ?? ''
}
