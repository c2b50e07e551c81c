import { phone } from './browser/phone'
import { askPlugin, inShell, shellPlugins } from './shell/bridge'

export async function readClipboard(): Promise<string> {
  if (!inShell) return phone.clipboard
  const { Clipboard } = await shellPlugins()
  // An empty clipboard is an error to the plugin.
  return Clipboard.read().then(({ value }) => value, () => '')
}

export async function writeClipboard(text: string): Promise<void> {
  if (inShell) return askPlugin(({ Clipboard }) => Clipboard.write({ string: text }))
  phone.clipboard = text
  // A browser may refuse, or offer no clipboard at all; the phone's own holds the text anyway.
  await navigator.clipboard?.writeText(text).catch(() => undefined)
}
