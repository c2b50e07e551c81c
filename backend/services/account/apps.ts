/*
 * Answers which apps, widgets and menus the current user gets, all taken from the result of
 * `roleOf`.
 */
import type { UserApps } from '@/common/api/app'
import { roleOf } from '../../records/account/roles'
import { service } from '../../service'
import { now } from '../../time'

export default service({
  'GET /sec/ma/user/apps/list': ({ user }): UserApps => {
    const { apps, home, groups } = roleOf(user)
    // The order of `codes` decides the order of the result. Codes that the role has no app for
    // drop out, and groups left empty by this are removed below.
    const granted = (codes: string[]) => codes.flatMap((code) => apps.filter((app) => app.code === code))
    return {
      defaultApps: granted(home),
      groups: groups.map(({ name, apps: codes }) => ({ name, apps: granted(codes) })).filter((group) => group.apps.length),
    }
  },

  'GET /sec/ma/user/apps/component/list': ({ user }) => roleOf(user).widgets.map((code) => ({ code })),

  'GET /sec/ma/user/apps/menu/list': ({ user, query }) => {
    const app = roleOf(user).apps.find(({ code }) => code === query.appCode)
    return app && { ...app, refreshTime: now() }
  },
})
