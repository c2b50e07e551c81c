import { askPhone } from './browser/phone'
import { inShell } from './shell/bridge'

/** Result of the phone's upgrade service, if there is any. */
type UpgradeAnswer =
  | {
      /** Above 0: there is a newer version. */
      code?: number
    }
  | null
  | undefined

// A browser loads the newest version whenever the app starts.
const upToDate = (): UpgradeAnswer => ({ code: 0 })

/** Looks for a newer version of the app, without telling the user. */
export async function findUpgrade(): Promise<UpgradeAnswer> {
  if (!inShell) return askPhone('upgrade', 'check', {}, upToDate)
  return (await import('./shell/upgrade')).findNewVersion()
}

/** Looks for a newer version, and offers it to the user. `forced`: also if the user has put the update off. */
export async function offerUpgrade({ forced = false } = {}): Promise<UpgradeAnswer> {
  if (!inShell) return askPhone('upgrade', 'prompt', { forced }, upToDate)
  return (await import('./shell/upgrade')).offerNewVersion(forced)
}

export const isNewer = (answer: UpgradeAnswer) => Number(answer?.code) > 0
