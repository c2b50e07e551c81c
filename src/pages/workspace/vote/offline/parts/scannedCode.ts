import type { VoterHouse } from '@/common/api/pollElectors'
import { getStorage, removeStorage, setStorage } from '@/runtime'

const key = 'OfflineVisitScanCode'

/** The vote code scanned last on the house list, which the visit form then needn't scan again. */
export const keepScannedCode = (code: string) => code && setStorage(key, code)
export const forgetScannedCode = () => removeStorage(key)

/** That code, if it is one of the house's own; that of another house is forgotten. */
export function scannedCodeOf({ joinCode }: VoterHouse): string {
  if (!joinCode) return ''
  const scanned = getStorage<string>(key)?.toUpperCase()
  const own = String(joinCode)
    .split('、')
    .find((code) => code === scanned)
  if (!own) forgetScannedCode()
  return own ?? ''
}
