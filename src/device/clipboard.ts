import { getStorage, setStorage } from '@/runtime'
import { phone } from './browser/phone'
import { askPlugin, inShell, shellPlugins } from './shell/bridge'

export async function readClipboard(): Promise<string> {
  if (!inShell) return phone.clipboard
  const { Clipboard } = await shellPlugins()
  // The plugin rejects if the clipboard is empty.
  return Clipboard.read().then(
    ({ value }) => value,
    () => '',
  )
}

/** Key of the text that the app itself copied last. The text is stored, because the clipboard keeps it while the app is closed. */
const ownTextKey = 'copiedText'
export const isOwnText = (text: string): boolean => text === getStorage(ownTextKey)

export async function writeClipboard(text: string): Promise<void> {
  setStorage(ownTextKey, text)
  if (inShell) return askPlugin(({ Clipboard }) => Clipboard.write({ string: text }))
  phone.clipboard = text
  await (navigator.clipboard ? navigator.clipboard.writeText(text) : Promise.reject()).catch(() => copyTheOlderWay(text))
}

/** Copies a text without the browser's clipboard, which is available under secure addresses only. */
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
