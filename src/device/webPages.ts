import { inShell, shellIsIos, shellIsOpenToFrames, shellPlugins } from './shell/bridge'

/**
 * Parses a web address. Returns undefined for any other text, such as `javascript:…`: the texts come from servers, scanned codes
 * and other users. In a package, addresses of the app's own host are refused, too: this host also delivers the phone's documents, and
 * a document that opened as a page of the app could read the login.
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

/** Opens a web page in the phone's own browser. The page can't reach back into the app. */
export function openInBrowser(text: string): void {
  const address = readWebAddress(text)
  if (address) window.open(address.href, '_blank', 'noopener')
}

/** Returns true if foreign web pages in a frame can't reach the phone's plugins. */
export const canFramePages = () => !shellIsOpenToFrames()

/** Returns true if the phone can show foreign web pages above the app. On old Androids the user opens such pages in the browser. */
export const canShowAboveApp = () => inShell && (shellIsIos() || canFramePages())

/** Shows a web page above the app. Resolves as soon as the page covers the app; the user closes the page. */
export const showAboveApp = async (address: string): Promise<void> => (await shellPlugins()).Browser.open({ url: address })

/**
 * Returns the `sandbox` of a framed page, which keeps the page from replacing the app. A page from the app's own server gets no access
 * to the app's storage, because it may be an uploaded document. In a package no page gets storage or new windows, because any page
 * could link to such a document.
 */
export function sandboxOf(address: URL): string {
  const always = 'allow-scripts allow-forms allow-modals'
  if (inShell) return always
  const isOwnOrigin = address.origin === location.origin
  return `${always} allow-popups allow-popups-to-escape-sandbox allow-downloads ${isOwnOrigin ? '' : 'allow-same-origin'}`
}
