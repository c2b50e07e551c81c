import { routes } from '@/config/routes'
import { tabBar } from '@/config/tabBar'
import { readAddress } from './address'
import { setRootOpener } from './backKey'
import { addressInBar, followStackFromNow, startBrowserHistory } from './browserHistory'
import { keepDoubleClicksApart } from './doubleClick'
import { keepFocusInSight } from './keyboard'
import { closeKitPopupsByBackKey } from './kitPopups'
import type { ViewLoader } from './loadView'
import { isTab, navigateTo, onStackChange, type PageLoaders, reLaunch, switchTab, topPage, useLoaders } from './stack'

export interface RuntimeOptions {
  pages: PageLoaders
  /** Stands in for pages that are not built yet. */
  plainPage: ViewLoader
  /** Whether someone is logged in, so that an address may be opened from outside. */
  hasSession(): boolean
}

const entryAddress = `/${routes[0].path}`
const homeAddress = `/${tabBar.list[0].pagePath}`

/** Opens an address that comes from outside the pages: pushes it, or switches to it when it is a tab. */
export async function openAddress(address: string): Promise<void> {
  const fromRoot = address.startsWith('/') ? address : `/${address}`
  if (isTab(readAddress(fromRoot).route)) await switchTab(fromRoot)
  else await navigateTo(fromRoot)
}

/** Opens the entry page. The launch handler has the rest of this turn: the page loads after it. */
export function startRuntime({ pages, plainPage, hasSession }: RuntimeOptions): void {
  useLoaders(pages, plainPage)
  setRootOpener(() => (hasSession() ? switchTab(homeAddress) : reLaunch(entryAddress)))
  startBrowserHistory((address) => void openEntered(address, hasSession()))
  keepFocusInSight()
  keepDoubleClicksApart()
  closeKitPopupsByBackKey()
  void reLaunch(entryAddress)
}

async function openEntered(address: string, allowed: boolean) {
  if (allowed) {
    await switchTab(homeAddress)
    await openAddress(address).catch(console.warn)
  }
  followStackFromNow()
}

/**
 * To be called after the launch handler. With a session, the address that the app was opened with follows above
 * the home tab as soon as the launch has opened that; where the launch leads elsewhere, or another login is needed
 * first, the address is dropped.
 */
export function reopenAddress(sessionHolds: () => boolean): void {
  const address = addressInBar()
  const { route } = readAddress(address)
  if (!sessionHolds() || !route || `/${route}` === entryAddress) return followStackFromNow()
  let entryOpened = false
  const stop = onStackChange(() => {
    if (!entryOpened) {
      entryOpened = true
      return
    }
    stop()
    const opening = sessionHolds() && isTab(topPage()!.route) ? openAddress(address).catch(console.warn) : Promise.resolve()
    void opening.then(followStackFromNow)
  })
}
