import type { AppFunc } from '@/common/api/app'
import type { RoleApp, RoleAppGroup, RoleAppMeta, RoleRight } from '@/common/api/roles'
import { matchesSearch } from '@/common/utils/matchesSearch'
import type { ListRule } from '@/mixins/saving/mergeLoaded'

export const hasDetails = ({ menus, components }: RoleApp) => Boolean(menus?.length || components?.length)

/** Switches an app. Switching on includes all its functions, menus and cards; switching off leaves them as they are. */
export function switchApp(app: RoleApp): void {
  app.auth = !app.auth
  if (!app.auth) return
  const switchOn = (rights: RoleRight[] | null | undefined) => rights?.forEach((right) => (right.auth = true))
  switchOn(app.func)
  switchOn(app.menus)
  app.menus?.forEach(({ func }) => switchOn(func))
  switchOn(app.components)
}

/**
 * Returns the groups with the apps that match the search. The apps aren't copies, so a switch on the filtered list also changes the
 * form.
 */
export const appsFound = (groups: RoleAppGroup[], search: string) =>
  groups
    .map((group) => ({ ...group, apps: (group.apps ?? []).filter(({ name }) => matchesSearch(search, name)) }))
    .filter(({ apps }) => apps.length)

/** Merge rule for the rights of a role: several users may edit them, and each switches only some. */
const switched: ListRule<{ code: string }> = { keyOf: ({ code }) => code, given: true }
switched.fields = { apps: switched, func: switched, menus: switched, components: switched } as object
export const rightsOfRole = { groups: switched as ListRule<RoleAppGroup> }

const functionsOf = (func: RoleRight[] | null | undefined): AppFunc[] => (func ?? []).map(({ code, name, auth }) => ({ code, name, auth }))
const switchedOn = <Right extends RoleRight>(rights: Right[] | null | undefined) => (rights ?? []).filter(({ auth }) => auth)

/** Returns the data to save: all apps that are on. */
export function metasOf(groups: RoleAppGroup[]): RoleAppMeta[] {
  const apps = ([] as RoleApp[]).concat(...groups.map((group) => switchedOn(group.apps)))
  return apps.map(({ code, func, menus, components }) => {
    const chosenMenus = switchedOn(menus).map((menu) => ({ id: menu.id, func: functionsOf(menu.func) }))
    const chosenComponents = switchedOn(components).map(({ id }) => ({ id }))
    return {
      code,
      func: functionsOf(func),
      menus: chosenMenus.length > 0 ? chosenMenus : undefined,
      components: chosenComponents.length > 0 ? chosenComponents : undefined,
    }
  })
}
