import { pageTable, type PageSettings } from './routes/pageTable'

export interface PageRoute extends PageSettings {
  /** From the app's root, without a leading "/"; also the page's route name. */
  path: string
  /** The declared title; empty on pages that name themselves. */
  navigationBarTitleText: string
}

export const routes: PageRoute[] = []
for (const folder of Object.keys(pageTable)) {
  for (const [page, entry] of Object.entries(pageTable[folder])) {
    const [navigationBarTitleText, ...settings] = typeof entry === 'string' ? [entry] : entry
    routes.push(Object.assign({ path: `${folder}/${page}`, navigationBarTitleText }, ...settings))
  }
}

/** The route of a page by its path, without a leading "/" and without a query. */
export const findRoute = (path: string): PageRoute | undefined => routes.find((route) => route.path === path)
