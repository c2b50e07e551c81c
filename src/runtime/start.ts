import { entryPage, findRoute, type PagePath } from '@/config/routes'
import { tabBar } from '@/config/tabBar'
import { readAddress, uncheckedAddress } from './address'
import { setRootOpener } from './backKey'
import { addressInBar, followStackFromNow, startBrowserHistory } from './browserHistory'
import { keepDoubleClicksApart } from './doubleClick'
import { moveInDialogsByKeys } from './dialogKeys'
import { keepFocusInSight, tapByKeys } from './keyboard'
import { completeKitPopups } from './kitPopups'
import type { ViewLoader } from './loadView'
import { isTab, navigateTo, onStackChange, type PageLoaders, reLaunch, switchTab, topPage, useLoaders } from './stack'
import { dropLastRun } from './storage'

interface RuntimeOptions {
  pages: PageLoaders
  /** Page that stands in for pages that aren't built yet or can't be drawn. */
  plainPage: ViewLoader
  /** Returns the token of the login session; empty when no user is logged in. */
  session(): string
}

const homePage: PagePath = `/${tabBar.list[0].pagePath}`

let settle: () => void
const settled = new Promise<void>((resolve) => (settle = resolve))

/**
 * Tells the runtime that the launch is over. The call is needed if the entry page stays on top: if the launch opens another page, the
 * runtime notices by itself.
 */
export const settleFirstPage = (): void => settle()

/**
 * Opens an address that comes from outside the pages, such as a link: switches to a tab, or pushes any other page. Waits until the
 * launch has settled which page comes first, because a page opened earlier would close with the entry page.
 */
export async function openAddress(address: string): Promise<void> {
  await settled
  const fromRoot = uncheckedAddress(address.startsWith('/') ? address : `/${address}`)
  if (isTab(readAddress(fromRoot).route)) await switchTab(fromRoot)
  else await navigateTo(fromRoot)
}

/**
 * Starts the runtime and opens the entry page. The entry page loads only after the calling code has ended, so that the launch handler
 * runs first.
 */
export function startRuntime({ pages, plainPage, session }: RuntimeOptions): void {
  dropLastRun()
  useLoaders(pages, plainPage)
  setRootOpener(() => (session() ? switchTab(homePage) : reLaunch(entryPage)))
  startBrowserHistory((address) => void openEntered(address, Boolean(session())))
  keepFocusInSight()
  tapByKeys()
  moveInDialogsByKeys()
  keepDoubleClicksApart()
  completeKitPopups()
  void reopenAddress(session)
  void reLaunch(entryPage)
}

/** Tells whether a link from outside may open the page. Links may come from strangers, so pages marked as `inside` are refused. */
const opensAsLink = (address: string) => !findRoute(readAddress(address).route)?.inside

async function openEntered(address: string, allowed: boolean) {
  if (allowed && opensAsLink(address)) {
    await switchTab(homePage)
    await openAddress(address).catch(console.warn)
  }
  followStackFromNow()
}

/**
 * Opens the address with which the app was started, above the home tab. The address is dropped if the launch leads elsewhere, if the
 * login session has changed since the start, or if no link may open the page.
 */
async function reopenAddress(session: () => string): Promise<void> {
  const found = session()
  const address = addressInBar()
  let changes = 0
  const stop = onStackChange(() => {
    if (++changes === 2) settle()
  })
  await settled
  stop()
  const { route } = readAddress(address)
  const cameHome = found && session() === found && isTab(topPage()?.route ?? '')
  if (cameHome && route && opensAsLink(address)) await openAddress(address).catch(console.warn)
  followStackFromNow()
}
