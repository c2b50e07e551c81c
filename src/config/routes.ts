import { pageTable, type PagePath, type PageSettings } from './routes/pageTable'

export type { PagePath, RouteName } from './routes/pageTable'

export interface PageRoute extends PageSettings {
  /** From the app's root, without a leading "/"; also the page's route name. */
  path: string
  /** The declared title; empty on pages that name themselves. */
  navigationBarTitleText: string
}

/** The page that the app starts with. */
export const entryPage = '/pages/main/login/login' satisfies PagePath

export const routes: PageRoute[] = []
for (const [folder, pages] of Object.entries(pageTable)) {
  for (const [page, entry] of Object.entries<string | readonly [string, PageSettings]>(pages)) {
    const [navigationBarTitleText, settings] = typeof entry === 'string' ? [entry] : entry
    routes.push({ path: `${folder}/${page}`, navigationBarTitleText, ...settings })
  }
}

/** The route of a page by its path, without a leading "/" and without a query. */
export const findRoute = (path: string): PageRoute | undefined => routes.find((route) => route.path === path)
