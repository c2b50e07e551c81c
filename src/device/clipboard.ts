import { phone } from './browser/phone'
import { askPlugin, inShell, shellPlugins } from './shell/bridge'

export async function readClipboard(): Promise<string> {
  if (!inShell) return phone.clipboard
  const { Clipboard } = await shellPlugins()
  // An empty clipboard is an error to the plugin.
  return Clipboard.read().then(
    ({ value }) => value,
    () => '',
  )
}

export async function writeClipboard(text: string): Promise<void> {
  if (inShell) return askPlugin(({ Clipboard }) => Clipboard.write({ string: text }))
  phone.clipboard = text
  await (navigator.clipboard ? navigator.clipboard.writeText(text) : Promise.reject()).catch(() => copyTheOlderWay(text))
}

/** Browsers offer their clipboard only under a safe address. */
function copyTheOlderWay(text: string): void {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;opacity:0'
  document.body.appendChild(field)
  field.select()
  const isCopied = document.execCommand('copy')
  field.remove()
  if (!isCopied) throw new Error('not copied')
}
