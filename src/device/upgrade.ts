import { askPhone } from './browser/phone'
import { inShell, shellPlugins } from './shell/bridge'

/** Whether there is a newer version of the app. Its user is told nothing. */
export const findUpgrade = () => askForUpgrade({ silent: true })

/**
 * Has the phone look for a newer version and offer it on a page of its own; `forced`: also one that the user has put off.
 * Answers whether there is one.
 */
export const offerUpgrade = ({ forced = false } = {}) => askForUpgrade({ silent: false, forced })

async function askForUpgrade(options: { silent: boolean; forced?: boolean }): Promise<boolean> {
  const answer = inShell
    ? await (await shellPlugins()).PhoneServices.checkUpgrade(options)
    : await askPhone('upgrade', options.silent ? 'check' : 'prompt', options, () => ({ code: 0 }))
  return Number(answer?.code) > 0
}
