import { askPhone } from './browser/phone'
import { inShell } from './shell/bridge'

/** What the phone's upgrade service answers, if it answers anything. */
export type UpgradeAnswer =
  | {
      /** Above 0: there is a newer version. */
      code?: number
    }
  | null
  | undefined

// No browser has a newer version than the one that was just loaded.
const upToDate = (): UpgradeAnswer => ({ code: 0 })

/** Looks for a newer version of the app without a word to the user. */
export async function findUpgrade(): Promise<UpgradeAnswer> {
  if (!inShell) return askPhone('upgrade', 'check', {}, upToDate)
  return (await import('./shell/upgrade')).findNewVersion()
}

/** Looks for a newer version, and offers it on a page of the service's own; `forced`: also one that the user has put off. */
export async function offerUpgrade({ forced = false } = {}): Promise<UpgradeAnswer> {
  if (!inShell) return askPhone('upgrade', 'prompt', { forced }, upToDate)
  return (await import('./shell/upgrade')).offerNewVersion(forced)
}

export const isNewer = (answer: UpgradeAnswer) => Number(answer?.code) > 0
