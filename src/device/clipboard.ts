import { events, getStorage, setStorage } from '@/runtime'
import { phone } from './browser/phone'
import { askPlugin, inShell, shellIsIos, shellPlugins } from './shell/bridge'

/** True if another app may have changed the clipboard since the last reading: other apps can do so only while they are in front. */
let mayBeNew = true
events.on('appReturned', () => (mayBeNew = true))

/**
 * Returns the text on the clipboard. A phone package reads the clipboard only once after each start and each return to the app, and
 * otherwise returns an empty text: an iPhone asks the user at each reading whether the app may have the text.
 */
export async function readClipboard(): Promise<string> {
  if (!inShell) return phone.clipboard
  if (!mayBeNew) return ''
  mayBeNew = false
  const text = await readFromPlugin()
  if (text || shellIsIos()) return text
  // Android shows the text only to the window that has the focus, which comes a moment after the return to the app.
  await new Promise((resolve) => setTimeout(resolve, 500))
  return readFromPlugin()
}

async function readFromPlugin(): Promise<string> {
  const { Clipboard } = await shellPlugins()
  // The plugin rejects if the clipboard is empty.
  return Clipboard.read().then(
    ({ value }) => value,
    () => '',
  )
}

/**
 * Key under which the store keeps the text that the app itself copied last. After a restart, this text may still be on the clipboard,
 * and the app has to recognise it.
 */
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
