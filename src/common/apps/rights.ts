import { ref } from 'vue'
import { fetchUserApp, type AppFunc, type AppMenu, type UserApp, type UserApps } from '@/common/api/app'
import { addInterceptor, events, getStorage, storedList, toast } from '@/runtime'
import { appRegistry } from './appRegistry'

// The checks read the store every time: one list asks it a hundred times.
const grantKey = 'APP_USER_FUNC_INFO'
const grant = storedList<UserApp>(grantKey)
// Touching this makes a page that shows their answer draw again after a change.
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

/** At once, or with the first answer after a login that says what the user may do. */
export function whenGranted(then: () => void): void {
  if (getStorage(grantKey)) then()
  else events.once('granted', then)
}

/** Of all groups. An answer without any says that nothing is granted. */
export const storeGrant = ({ groups }: UserApps) =>
  storeUserApps((groups ?? []).reduce<UserApp[]>((all, { apps }) => all.concat(apps ?? []), []))

/** An app ("vote") or one of its menus ("vote.statistics.voteResult"). */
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

/** Whether the app or menu is to be shown. */
export const $showMenu = (code: string) => findTarget(code) !== undefined

/** Whether the user may open the app or menu; says "无权限" if not. */
export const $authMenu = (code: string, say = true) => allowed(findTarget(code), say)

/** Whether the function's button is to be shown. */
export const $showFunc = (code: string, funcCode: string) => findFunc(code, funcCode) !== undefined

/** Whether the user may use the function; says "无权限" if not. */
export const $authFunc = (code: string, funcCode: string, say = true) => allowed(findFunc(code, funcCode), say)

const appCodeOfPage = (url: string) => Object.keys(appRegistry).find((code) => appRegistry[code].url === url)

/** Refreshes an app's rights whenever its entry page is opened; the navigation never waits for it. */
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
    // The request client has said so; the stored rights stay.
  }
}
