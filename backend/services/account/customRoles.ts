/*
 * Manages the custom roles of an organisation: their names, their people and the apps they grant.
 * A role stores only its choices in `metas`; the content call lays these over the full catalogue
 * of apps, menus and cards to show what is granted and what isn't. Changes go through `allowed`,
 * which tests the user's right first. A new role starts empty and needs saved apps before people
 * can be related to it.
 */
import type { CustomRole, RoleApp, RoleAppGroup, RoleAppMeta, RoleName, RoleRight } from '@/common/api/roles'
import { remove } from '../../collection'
import { customRoleByCode, customRoles } from '../../records/account/customRoles'
import { appRights, menuId, menusOf, nameOfRight, type AppRights } from '../../records/account/rights'
import { groups, needFunction } from '../../records/account/roles'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * Raised before use, so the first new role is CR1101. It never goes down, so the code of a deleted
 * role isn't given out again.
 */
let lastRole = 1100

/** Returns functions of an app or menu; `auth` tells whether a role grants them. `known`: functions that were saved with the role. */
const functionsIn = (codes: string[], known: RoleAppMeta['func'] = []): RoleRight[] =>
  codes.map((code) => ({ code, name: nameOfRight(code), auth: known.some((right) => right.code === code && right.auth) }))

/**
 * Without `meta` the app is listed with everything refused. An app, menu or card counts as granted
 * by being present in the saved choices, whereas a function also needs its own `auth` to be true.
 */
function appIn(app: AppRights, meta?: RoleAppMeta): RoleApp {
  return {
    code: app.code,
    name: app.name,
    auth: Boolean(meta),
    func: functionsIn(app.func ?? [], meta?.func),
    menus: menusOf(app).map(([code, func]) => {
      // Saved menus carry an id and no code, so the id is worked out again from the code to find
      // the match.
      const chosen = meta?.menus?.find(({ id }) => id === menuId(code))
      return { id: menuId(code), code, name: nameOfRight(code), auth: Boolean(chosen), func: functionsIn(func, chosen?.func) }
    }),
    components: (app.cards ?? []).map((card) => ({ ...card, auth: Boolean(meta?.components?.some(({ id }) => id === card.id)) })),
  }
}

/** Returns the apps of a group. An app that the applications centre shows in two groups belongs to the first. */
function appsOfGroup(index: number): AppRights[] {
  const before = groups.slice(0, index).flatMap(({ apps }) => apps)
  // Each code in a group must have an entry in `appRights`; the lookup relies on this.
  return groups[index].apps.filter((code) => !before.includes(code)).map((code) => appRights.find((app) => app.code === code)!)
}

const nameIn = (body: RoleName) => body.roleName || fail('请输入角色名称')

/** Lets only users with this function of "APP权限" make the call. */
const allowed =
  <Body>(funcCode: 'add' | 'update' | 'delete', answer: (call: Call<Body>) => void) =>
  (call: Call<Body>) => {
    // Has to come before the answer, since it stops the call by throwing. The result of `answer`
    // is dropped, so these calls reply without data.
    needFunction(call.user, 'permission', funcCode)
    answer(call)
  }

export default service({
  'GET /sec/ma/role/custom/list': ({ query, user }) => {
    // Only roles of the user's current organisation are listed. An absent or empty search matches
    // every name.
    const found = customRoles.filter(({ orgId, name }) => orgId === user.orgId && name.includes(query.search ?? ''))
    return pageOf<CustomRole>(
      found.map(({ code, name, metas }) => ({ code, name, appsCount: metas.length })),
      query,
      20,
    )
  },

  'POST /sec/ma/role/custom/create': allowed<RoleName>('add', ({ body, user }) => {
    // New roles go to the front, so they appear first in the list.
    customRoles.unshift({ code: `CR${++lastRole}`, name: nameIn(body), orgId: user.orgId, userPhones: [], metas: [] })
  }),

  'POST /sec/ma/role/custom/update': allowed<RoleName>('update', ({ body }) => {
    customRoleByCode(body.code).name = nameIn(body)
  }),

  'POST /sec/ma/role/custom/delete': allowed<{ code: string }>('delete', ({ body }) => {
    const role = customRoleByCode(body.code)
    remove(customRoles, (other) => other === role)
  }),

  'GET /sec/ma/role/custom/user/list': ({ query }) => customRoleByCode(query.roleCode).userPhones.map((userPhone) => ({ userPhone })),

  'POST /sec/ma/role/custom/user/relate': allowed<{ roleCode: string; userPhones: string[] }>('update', ({ body }) => {
    const role = customRoleByCode(body.roleCode)
    // An empty list of apps blocks the relation, even if the request names no people.
    if (!role.metas.length) fail('请先关联应用后再关联员工')
    // Replaces the whole list, so people missing from the request lose the role.
    role.userPhones = body.userPhones
  }),

  'GET /sec/ma/role/custom/content/list': ({ query }): RoleAppGroup[] => {
    const { metas } = customRoleByCode(query.roleCode)
    return groups.map(({ name }, index) => ({
      code: `G${index + 1}`,
      name,
      apps: appsOfGroup(index).map((app) =>
        appIn(
          app,
          metas.find(({ code }) => code === app.code),
        ),
      ),
    }))
  },

  'POST /sec/ma/role/custom/content/save': allowed<{ roleCode: string; metas: RoleAppMeta[] }>('update', ({ body }) => {
    // Tested before anything is stored, so one unknown app leaves the role as it was. An empty
    // list passes and takes all apps from the role.
    if (body.metas.some(({ code }) => !appRights.some((app) => app.code === code))) fail('应用不存在')
    customRoleByCode(body.roleCode).metas = body.metas
  }),
})
