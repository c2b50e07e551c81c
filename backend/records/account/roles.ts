import type { AppFunc, AppMenu, UserApp } from '@/common/api/app'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { appRights, serviceMenus, type AppRights } from './rights'

interface Menu extends AppMenu {
  func: AppFunc[]
}

interface App extends UserApp {
  menus: Menu[]
  func: AppFunc[]
}

export type RoleCode = 'all' | 'some' | 'refused' | 'reader' | 'empty' | 'volunteer'

/** What the users of one role may do: their apps, and how the home tab shows them. */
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
const groups = [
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

export const roleOf = (user: { role: RoleCode }) => roles.find(({ code }) => code === user.role)!

const yes = (code: string): AppFunc => ({ code, auth: true })

function granted({ code, name, func = [], menus = {} }: AppRights): App {
  const icon = demoFile(code === 'parking' ? 'app-mark.svg' : `app-${code}.svg`)
  const service = ['vote', 'wj', 'eval'].includes(code) ? serviceMenus : []
  const menuRights = { ...menus, ...Object.fromEntries(service.map((menu) => [menu, []])) }
  return {
    ...yes(code),
    name,
    icon,
    func: func.map(yes),
    menus: Object.entries(menuRights).map(([menu, functions]) => ({ ...yes(`${code}.${menu}`), func: functions.map(yes) })),
  }
}

/** Everything is shown and nothing is allowed: each button answers "无权限". */
function refused(app: App): App {
  const no = <Kind extends AppFunc>(right: Kind): Kind => ({ ...right, auth: false })
  return { ...app, func: app.func.map(no), menus: app.menus.map((menu) => ({ ...no(menu), func: menu.func.map(no) })) }
}

/** The pages open, but show no buttons. */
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
