import { ref } from 'vue'
import { fetchUserApp, type AppFunc, type AppMenu, type UserApp, type UserApps } from '@/common/api/app'
import { addInterceptor, events, getStorage, storedList, toast } from '@/runtime'
import { appRegistry } from './appRegistry'

// A single list may check rights a hundred times, so `storedList` parses the stored rights only after a change.
const grantKey = 'APP_USER_FUNC_INFO'
const grant = storedList<UserApp>(grantKey)
// Read by every check, so that open pages draw again after a new grant.
const grantVersion = ref(0)

export function getUserApps(): UserApp[] {
  void grantVersion.value
  return grant.read()
}

export function storeUserApps(apps: UserApp[]): void {
  grant.write(apps)
  grantVersion.value++
  events.emit('granted')
}

/** Calls `then` as soon as the user's rights are known: at once, or when the first rights after a login have been stored. */
export function whenGranted(then: () => void): void {
  if (getStorage(grantKey)) then()
  else events.once('granted', then)
}

/** Stores the apps of all groups. A response without groups means that no app is granted. */
export const storeGrant = ({ groups }: UserApps) =>
  storeUserApps((groups ?? []).reduce<UserApp[]>((all, { apps }) => all.concat(apps ?? []), []))

/** Finds an app ("vote") or a menu of an app ("vote.statistics.voteResult"). */
function findTarget(code: string): UserApp | AppMenu | undefined {
  const appCode = code.split('.')[0]
  const app = getUserApps().find((entry) => entry.code === appCode)
  return code === appCode ? app : app?.menus?.find((menu) => menu.code === code)
}

const findFunc = (code: string, funcCode: string): AppFunc | undefined => findTarget(code)?.func?.find((func) => func.code === funcCode)

function allowed(entry: { auth: boolean } | undefined, say: boolean): boolean {
  const answer = entry?.auth === true
  if (!answer && say) void toast('无权限')
  return answer
}

/** Returns true if the page should show the app or menu, even if the user may not open it. */
export const $showMenu = (code: string) => findTarget(code) !== undefined

/** Returns true if the user may open the app or menu. Otherwise shows "无权限", unless `say` is false. */
export const $authMenu = (code: string, say = true) => allowed(findTarget(code), say)

/** Returns true if the page should show the function's button, even if the user may not use the function. */
export const $showFunc = (code: string, funcCode: string) => findFunc(code, funcCode) !== undefined

/** Returns true if the user may use the function. Otherwise shows "无权限", unless `say` is false. */
export const $authFunc = (code: string, funcCode: string, say = true) => allowed(findFunc(code, funcCode), say)

const appCodeOfPage = (url: string) => Object.keys(appRegistry).find((code) => appRegistry[code].url === url)

/** Loads an app's rights anew when its entry page is opened by an address without parameters. The page doesn't wait for the rights. */
export const appMenuInterceptor = {
  invoke(navigation: { url: string }) {
    const appCode = appCodeOfPage(navigation.url)
    if (appCode) void refreshUserApp(appCode)
    return navigation
  },
}

export function installAppMenuInterceptor(): void {
  addInterceptor('navigateTo', appMenuInterceptor)
  addInterceptor('redirectTo', appMenuInterceptor)
  addInterceptor('reLaunch', appMenuInterceptor)
}

async function refreshUserApp(appCode: string): Promise<void> {
  try {
    const { data } = await fetchUserApp(appCode)
    if (!data) return
    const apps = getUserApps()
    storeUserApps(apps.length ? apps.map((app) => (app.code === appCode ? data : app)) : [data])
  } catch {
    // The request client has told the user; the stored rights stay.
  }
}
