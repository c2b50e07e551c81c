import type { VoterHouse } from '@/common/api/pollElectors'
import { handOver } from '@/runtime'

const scannedCode = handOver<string>('OfflineVisitScanCode')

/** The vote code scanned last on the house list, which the visit form then needn't scan again. */
export const keepScannedCode = (code: string) => code && scannedCode.put(code)
export const forgetScannedCode = () => scannedCode.put()

/** That code, if it is one of the house's own; that of another house is forgotten. */
export function scannedCodeOf({ joinCode }: VoterHouse): string {
  if (!joinCode) return ''
  const scanned = scannedCode.read()?.toUpperCase()
  const own = String(joinCode)
    .split('、')
    .find((code) => code === scanned)
  if (!own) forgetScannedCode()
  return own ?? ''
}
