import type { UserApp } from '@/common/api/app'
import { navigateTo, preparePages, prepareToAsk, toast } from '@/runtime'
import { appRegistry } from './appRegistry'

/**
 * Opens an app that the page has listed. The app's `auth` in this list decides whether the user may open it, not the stored rights.
 * Nothing opens for an app that this version doesn't know yet.
 */
export function openGrantedApp({ code, auth }: Pick<UserApp, 'code' | 'auth'>): void {
  if (!auth) return void toast('无权限')
  const page = appRegistry[code]?.url
  if (page) void navigateTo(page)
}

/** Loads the scripts of dialogs and of these apps' entry pages in advance: without a network, a browser can't load them. */
export function prepareApps(apps: Pick<UserApp, 'code'>[]): void {
  prepareToAsk()
  void preparePages(apps.map(({ code }) => appRegistry[code]?.url).filter(Boolean))
}
