import { settings } from '@/config/settings'
import { lastingStorage } from '@/runtime'
import { closeSplash } from './app'
import { deviceFacts } from './deviceFacts'
import { inShell } from './shell/bridge'

/** Version of the privacy prompt. After a change of this version, the app asks again, even if the user has agreed before. */
const privacyVersion = '1'
let agreedNow = false
const asksInBrowser = settings.isTried && new URLSearchParams(location.search).get('privacy') === 'ask'

/** Returns true if the user has agreed or needn't be asked. Only on Android does the app show a privacy prompt. */
export function privacyAgreed(): boolean {
  if (agreedNow || deviceFacts().platform !== 'android') return true
  return inShell ? lastingStorage.get('privacyAgreed') === privacyVersion : !asksInBrowser
}

export async function askForPrivacy(): Promise<void> {
  closeSplash()
  agreedNow = await (await import('./views/showPrivacyPrompt')).showPrivacyPrompt()
  if (agreedNow && inShell) lastingStorage.set('privacyAgreed', privacyVersion)
}
