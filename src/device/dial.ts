import { askPhone } from './browser/phone'
import { inShell } from './shell/bridge'

/** Hands the number to the phone's dialler. */
export async function callNumber(phoneNumber: string): Promise<void> {
  if (inShell) location.href = `tel:${phoneNumber}`
  else await askPhone('dial', 'call', { phoneNumber }, () => undefined)
}
