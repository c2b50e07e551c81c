import { settings } from '@/config/settings'
import { lastingStorage } from '@/runtime'
import { closeSplash } from './app'
import { deviceFacts } from './deviceFacts'
import { inShell } from './shell/bridge'

/** A new version asks everybody again. */
const privacyVersion = '1'
let agreedNow = false
const asksInBrowser = settings.isTried && new URLSearchParams(location.search).get('privacy') === 'ask'

/** Only Android asks, with a prompt of our own; elsewhere the app store has done it. */
export function privacyAgreed(): boolean {
  if (agreedNow || deviceFacts().platform !== 'android') return true
  return inShell ? lastingStorage.get('privacyAgreed') === privacyVersion : !asksInBrowser
}

export async function askForPrivacy(): Promise<void> {
  closeSplash()
  agreedNow = await (await import('./views/showPrivacyPrompt')).showPrivacyPrompt()
  if (agreedNow && inShell) lastingStorage.set('privacyAgreed', privacyVersion)
}
