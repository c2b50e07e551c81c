import { tellPhone } from './browserPhone'
import { inShell, shellPlugins } from './shell/bridge'

/** Has the phone look for a newer version of the app. It asks its user itself, so nobody waits for an answer. */
export function checkUpgrade(): void {
  if (!inShell) return tellPhone('upgrade', 'check')
  shellPlugins().then(({ PhoneServices }) => PhoneServices.checkUpgrade()).catch(console.warn)
}
