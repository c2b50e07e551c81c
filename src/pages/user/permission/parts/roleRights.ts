import type { AppFunc } from '@/common/api/app'
import type { RoleApp, RoleAppGroup, RoleAppMeta, RoleRight } from '@/common/api/roles'
import { matchesSearch } from '@/common/utils/matchesSearch'

export const hasDetails = ({ menus, components }: RoleApp) => Boolean(menus?.length || components?.length)

/** An app that is switched on brings all that it has; switched off, it leaves the rest as it is. */
export function switchApp(app: RoleApp): void {
  app.auth = !app.auth
  if (!app.auth) return
  const switchOn = (rights: RoleRight[] | null | undefined) => rights?.forEach((right) => (right.auth = true))
  switchOn(app.func)
  switchOn(app.menus)
  app.menus?.forEach(({ func }) => switchOn(func))
  switchOn(app.components)
}

/** The same apps, not copies of them: a switch acts on the form, whatever the search shows. */
export const appsFound = (groups: RoleAppGroup[], search: string) =>
  groups
    .map((group) => ({ ...group, apps: (group.apps ?? []).filter(({ name }) => matchesSearch(search, name)) }))
    .filter(({ apps }) => apps.length)

interface Branch extends Partial<Record<(typeof branches)[number], Branch[] | null>> {
  code: string
  auth?: boolean
}

const branches = ['apps', 'func', 'menus', 'components'] as const

/** What the user has switched, done to the rights as the server holds them now. */
export function mergeRights<Right extends Branch>(mine: Right[], before: Right[], now: Right[]): Right[] {
  return now.map((right) => {
    const [own, old] = [mine, before].map((rights) => rights.find(({ code }) => code === right.code))
    const merged = { ...right, ...(own && old && own.auth !== old.auth && { auth: own.auth }) }
    for (const branch of branches)
      if (right[branch]) merged[branch] = mergeRights<Branch>(own?.[branch] ?? [], old?.[branch] ?? [], right[branch])
    return merged
  })
}

const functionsOf = (func: RoleRight[] | null | undefined): AppFunc[] => (func ?? []).map(({ code, name, auth }) => ({ code, name, auth }))
const switchedOn = <Right extends RoleRight>(rights: Right[] | null | undefined) => (rights ?? []).filter(({ auth }) => auth)

/** What is saved: the apps that are on. */
export function metasOf(groups: RoleAppGroup[]): RoleAppMeta[] {
  const apps = ([] as RoleApp[]).concat(...groups.map((group) => switchedOn(group.apps)))
  return apps.map(({ code, func, menus, components }) => {
    const chosenMenus = switchedOn(menus).map((menu) => ({ id: menu.id, func: functionsOf(menu.func) }))
    const chosenComponents = switchedOn(components).map(({ id }) => ({ id }))
    return {
      code,
      func: functionsOf(func),
      ...(chosenMenus.length > 0 && { menus: chosenMenus }),
      ...(chosenComponents.length > 0 && { components: chosenComponents }),
    }
  })
}
