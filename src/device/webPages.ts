import { inShell, shellIsIos, shellIsOpenToFrames, shellPlugins } from './shell/bridge'

/**
 * Addresses come from servers, scanned codes and other users: only those of the web are opened. In a package the app's own
 * host also delivers the phone's documents. One that opened as a page of the app could read the login.
 */
export function readWebAddress(text: string): URL | undefined {
  try {
    const address = new URL(text)
    const isOwnHost = inShell && address.hostname === location.hostname
    return /^https?:$/.test(address.protocol) && !isOwnHost ? address : undefined
  } catch {
    return undefined
  }
}

/** Opens a web page in the phone's own browser. It can't reach back into the app. */
export function openInBrowser(text: string): void {
  const address = readWebAddress(text)
  if (address) window.open(address.href, '_blank', 'noopener')
}

/** Whether a web page of somebody else may be framed, so that it can't reach the phone. */
export const canFramePages = () => !shellIsOpenToFrames()

/** Whether the phone shows such a page above the app. Old Androids leave it to the browser. */
export const canShowAboveApp = () => inShell && (shellIsIos() || canFramePages())

/** Resolves as soon as the page covers the app; its user closes it. */
export const showAboveApp = async (address: string): Promise<void> => (await shellPlugins()).Browser.open({ url: address })

/**
 * What a framed page may do: all that pages do, except take the app's place. One from the app's own server, perhaps a document
 * that someone uploaded, must not read the app's storage either. In a package every page could lead on to such a document, by
 * itself or in a new window.
 */
export function sandboxOf(address: URL): string {
  const always = 'allow-scripts allow-forms allow-modals'
  if (inShell) return always
  const isOwnOrigin = address.origin === location.origin
  return `${always} allow-popups allow-popups-to-escape-sandbox allow-downloads ${isOwnOrigin ? '' : 'allow-same-origin'}`
}
