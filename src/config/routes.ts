import { pageTable, type PagePath, type PageSettings } from './routes/pageTable'

export type { PagePath, RouteName } from './routes/pageTable'

export interface PageRoute extends PageSettings {
  /** Path of the page from the app's root, without a leading "/". The path is also the page's route name. */
  path: string
  /** Title of the page in the route table; empty if the page sets its title itself or has no title. */
  navigationBarTitleText: string
}

/** Page that opens first at every start of the app. */
export const entryPage = '/pages/main/login/login' satisfies PagePath

export const routes: PageRoute[] = []
for (const [folder, pages] of Object.entries(pageTable)) {
  for (const [page, entry] of Object.entries<string | readonly [string, PageSettings]>(pages)) {
    const [navigationBarTitleText, settings] = typeof entry === 'string' ? [entry] : entry
    routes.push({ path: `${folder}/${page}`, navigationBarTitleText, ...settings })
  }
}

/** Returns the route of a page; undefined if there is no such page. `path` has neither a leading "/" nor a query. */
export const findRoute = (path: string): PageRoute | undefined => routes.find((route) => route.path === path)
