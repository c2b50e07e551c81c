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

export interface RuntimeOptions {
  pages: PageLoaders
  /** Stands in for pages that are not built yet. */
  plainPage: ViewLoader
  /** The token of the login session; empty when nobody is logged in. */
  session(): string
}

const homePage: PagePath = `/${tabBar.list[0].pagePath}`

let settle: () => void
const settled = new Promise<void>((resolve) => (settle = resolve))

/** To be called when the launch leaves the entry page on top; another page that comes there says it by itself. */
export const settleFirstPage = (): void => settle()

/**
 * Opens an address that comes from outside the pages: pushes it, or switches to it when it is a tab. This waits until
 * the launch has settled which page comes first: anything opened earlier would go with the entry page.
 */
export async function openAddress(address: string): Promise<void> {
  await settled
  const fromRoot = uncheckedAddress(address.startsWith('/') ? address : `/${address}`)
  if (isTab(readAddress(fromRoot).route)) await switchTab(fromRoot)
  else await navigateTo(fromRoot)
}

/** Opens the entry page. The launch handler has the rest of this turn: the page loads after it. */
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

/** Anybody can send a link. */
const opensAsLink = (address: string) => !findRoute(readAddress(address).route)?.inside

async function openEntered(address: string, allowed: boolean) {
  if (allowed && opensAsLink(address)) {
    await switchTab(homePage)
    await openAddress(address).catch(console.warn)
  }
  followStackFromNow()
}

/**
 * The address that the app was opened with follows above the home tab when the launch has led there with the session
 * that it found; else it is dropped.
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
