import type { AppFunc, AppMenu, UserApp } from '@/common/api/app'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { fail } from '../../service'
import { customRoles, type CustomRoleRecord } from './customRoles'
import { appRights, menuId, menusOf, type AppRights } from './rights'
import type { User } from './users'

interface Menu extends AppMenu {
  func: AppFunc[]
}

interface App extends UserApp {
  menus: Menu[]
  func: AppFunc[]
}

export type RoleCode = 'all' | 'some' | 'refused' | 'reader' | 'empty' | 'volunteer'

/** Rights of the users of one role: their apps, and how the home tab and the applications centre show them. */
export interface Role {
  code: RoleCode
  apps: App[]
  /** App codes in the order of the home tab. */
  home: string[]
  groups: { name: string; apps: string[] }[]
  widgets: string[]
}

const home = ['vote', 'ownerChangeCheck', 'communityAudit', 'parking', 'wj', 'eval']
const widgets = ['vote.riskWarning', 'eval.x', 'candidate.result', 'visitSchedule.visitScheduleComp']
/** Groups of apps as the applications centre shows them. */
export const groups = [
  { name: '业主自治', apps: ['vote', 'wj', 'candidate', 'visitSchedule', 'ownerChangeCheck', 'callSetting', 'smsSign'] },
  { name: '小区业户', apps: ['community', 'communityAudit', 'owner', 'ownerChangeCheck'] },
  { name: '项目作业', apps: ['eval', 'process', 'teamwork', 'parking'] },
  { name: '财务结算', apps: ['settle', 'budgetAudit', 'outcomeAudit', 'reimbursement', 'cashOutCheck'] },
  { name: '账号权限', apps: ['changeAgent', 'changeChannel', 'permission'] },
]

export const roles = collection<Role>(() => {
  const all = () => appRights.map(granted)
  return [
    { code: 'all', apps: all(), home, groups, widgets },
    { code: 'some', apps: someRights(), home, groups: groups.slice(0, 3), widgets: widgets.slice(0, 1) },
    { code: 'refused', apps: all().map(refused), home, groups, widgets },
    {
      code: 'reader',
      apps: all()
        .filter(({ code }) => code !== 'changeAgent')
        .map(readOnly),
      home,
      groups,
      widgets,
    },
    { code: 'empty', apps: [], home: [], groups: [], widgets: [] },
    {
      code: 'volunteer',
      apps: all().filter(({ code }) => code === 'changeChannel'),
      home: ['changeChannel'],
      groups: groups.slice(4),
      widgets: [],
    },
  ]
})

/**
 * Returns the rights of a user: those of the user's own role, and of the custom roles that the present organisation has given to the
 * user.
 */
export function roleOf(user: User): Role {
  const own = roles.find(({ code }) => code === user.role)!
  const given = customRoles.filter(({ orgId, userPhones }) => orgId === user.orgId && userPhones.includes(user.phone))
  return given.reduce(withGrants, own)
}

/** Ends the call if the user lacks this function of an app. */
export function needFunction(user: User, appCode: string, funcCode: string): void {
  const app = roleOf(user).apps.find(({ code }) => code === appCode)
  if (!app?.func.some(({ code, auth }) => code === funcCode && auth)) fail('无权限')
}

function withGrants(role: Role, { metas }: CustomRoleRecord): Role {
  const apps = metas.map(grantedBy)
  const cards = metas.flatMap(({ code, components = [] }) =>
    (rightsOf(code).cards ?? []).filter(({ id }) => components.some((chosen) => chosen.id === id)).map((card) => `${code}.${card.code}`),
  )
  return {
    ...role,
    apps: join(role.apps, apps, (one, other) => ({
      ...one,
      auth: true,
      func: join(one.func, other.func),
      menus: join(one.menus, other.menus, joinMenus),
    })),
    home: [...new Set([...role.home, ...apps.map(({ code }) => code)])],
    groups,
    widgets: [...new Set([...role.widgets, ...cards])],
  }
}

const joinMenus = (one: Menu, other: Menu): Menu => ({ ...other, func: join(one.func, other.func) })

/** Joins two lists of rights. `both` merges a right that is in both lists. */
function join<Right extends AppFunc>(first: Right[], others: Right[], both = (_one: Right, other: Right) => other): Right[] {
  const found = (rights: Right[], code: string) => rights.find((right) => right.code === code)
  return [
    ...first.map((right) => {
      const other = found(others, right.code)
      return other ? both(right, other) : right
    }),
    ...others.filter(({ code }) => !found(first, code)),
  ]
}

const rightsOf = (appCode: string) => appRights.find(({ code }) => code === appCode)!

/** Returns an app with the rights that are switched on in a custom role. */
function grantedBy({ code, func, menus = [] }: CustomRoleRecord['metas'][number]): App {
  const switchedOn = (functions: AppFunc[]) => functions.filter(({ auth }) => auth).map((right) => yes(right.code))
  const app = granted(rightsOf(code))
  return {
    ...app,
    func: switchedOn(func),
    menus: app.menus.flatMap((menu) => {
      const chosen = menus.find(({ id }) => id === menuId(menu.code))
      return chosen ? [{ ...menu, func: switchedOn(chosen.func) }] : []
    }),
  }
}

const yes = (code: string): AppFunc => ({ code, auth: true })

function granted(app: AppRights): App {
  const { code, name, func = [] } = app
  const icon = code === 'parking' ? '' : demoFile(`app-${code}.svg`)
  return {
    ...yes(code),
    name,
    icon,
    func: func.map(yes),
    menus: menusOf(app).map(([menu, functions]) => ({ ...yes(menu), func: functions.map(yes) })),
  }
}

/** Refuses all rights in an app: buttons that need a right are shown, but answer "无权限". */
function refused(app: App): App {
  const no = <Kind extends AppFunc>(right: Kind): Kind => ({ ...right, auth: false })
  return { ...app, func: app.func.map(no), menus: app.menus.map((menu) => ({ ...no(menu), func: menu.func.map(no) })) }
}

/**
 * Removes all functions from an app: buttons that need a function are hidden, or answer "无权限". Of the menus only `owner.detail`
 * stays, which opens the page of a household.
 */
const readOnly = (app: App): App => ({
  ...app,
  func: [],
  menus: app.menus.filter(({ code }) => code === 'owner.detail').map((menu) => ({ ...menu, func: [] })),
})

function someRights(): App[] {
  const apps = appRights.filter(({ code }) => home.includes(code) && code !== 'parking').map(granted)
  return apps.map((app) => {
    if (app.code === 'communityAudit') return { ...app, auth: false }
    if (app.code === 'vote') return { ...app, menus: app.menus.filter(({ code }) => code !== 'vote.statistics') }
    if (app.code === 'wj') return { ...app, func: app.func.map((right) => ({ ...right, auth: false })) }
    return app
  })
}
