/*
 * Defines which rights each app can grant, and derives the codes, numbers and names for them.
 * `appRights` is the source: `menusOf` adds the shared project services and puts the app's code
 * before each menu, and `menuId` numbers a menu by its place in the list of all these codes.
 * `nameOfRight` works apart from this, from the last part of a code alone.
 */
import { demoFile } from '../../files'

/** Rights that can be granted in an app: functions of the app itself, menus with their own functions, and cards of the home tab. */
export interface AppRights {
  code: string
  name: string
  func?: string[]
  /**
   * Keys leave out the app's code, and a dot marks a menu inside another: `statistics.buildResult`
   * of `vote` becomes `vote.statistics.buildResult`. An empty list is a menu without functions of
   * its own.
   */
  menus?: Record<string, string[]>
  cards?: HomeCard[]
}

interface HomeCard {
  /**
   * Roles grant a card by this number, so it must be unique across the apps.
   */
  id: number
  code: string
  name: string
  exampleImage: string
}

/**
 * The code also selects the picture: `riskWarning` needs a drawing named card-riskWarning.svg.
 */
const card = (id: number, code: string, name: string): HomeCard => ({ id, code, name, exampleImage: demoFile(`card-${code}.svg`) })

/**
 * Several apps share this one array, so changing it in place would change the rights of them all.
 */
const change = ['add', 'update', 'delete']

export const appRights: AppRights[] = [
  {
    code: 'vote',
    name: '业主大会',
    menus: {
      advancedSettings: ['update'],
      experienceNetVote: [],
      statistics: [],
      'statistics.buildResult': [],
      'statistics.voteProcess': [],
      'statistics.voteResult': [],
      voteRecord: [],
      'voteRecord.joinCode': change,
      'voteRecord.visitRecord': [],
    },
    cards: [card(901, 'riskWarning', '风险预警')],
  },
  { code: 'eval', name: '评估监理', menus: { projectCalculate: [] } },
  { code: 'wj', name: '问卷调查', func: ['update'], menus: { writeRecord: change } },
  { code: 'ownerChangeCheck', name: '变更审核', func: ['update'] },
  { code: 'community', name: '小区管理', func: ['add', 'update'] },
  { code: 'owner', name: '业户管理', menus: { detail: change } },
  { code: 'process', name: '项目流程', func: change },
  { code: 'candidate', name: '候选人报名', menus: { signupRecord: ['update', 'delete'] }, cards: [card(902, 'result', '候选人报名')] },
  { code: 'cashOutCheck', name: '兑换审核', func: ['update'] },
  { code: 'changeChannel', name: '切换账号', func: ['update'] },
  { code: 'changeAgent', name: '切换组织', func: ['update'] },
  { code: 'callSetting', name: '外呼配置', func: ['add', 'edit', 'update', 'delete'] },
  { code: 'permission', name: 'APP权限', func: change },
  { code: 'smsSign', name: '短信签名', func: ['update'] },
  { code: 'communityAudit', name: '小区审核', func: ['update'], menus: { communityShare: ['add', 'delete'] } },
  { code: 'visitSchedule', name: '预约回访', func: ['update'], cards: [card(903, 'visitScheduleComp', '预约回访')] },
  {
    code: 'teamwork',
    name: '项目协作',
    menus: { 'item.itemRate': [], 'item.itemReport': [], 'item.summary': [], 'worklog.publishlog': ['publishDirect'] },
  },
  { code: 'settle', name: '项目结算' },
  { code: 'budgetAudit', name: '预算审核', func: ['audit'] },
  { code: 'outcomeAudit', name: '支出申请审核', func: ['audit'] },
  { code: 'reimbursement', name: '报销中心' },
  // The app doesn't know this module: it stands for a module of a later version.
  { code: 'parking', name: '车位管理' },
]

/**
 * Groups and items both become menus. `serviceSettle` yields `projectServices.serviceSettle` and,
 * below it, `projectServices.serviceSettle.feeApply` and
 * `projectServices.serviceSettle.parttimeFee`. With the top menu this makes 15.
 */
const serviceItems = {
  serviceCategory: ['offlineService', 'voiceService', 'voiceCheckService', 'noticeBannerService', 'sendMaterialsService'],
  servicePerson: ['members', 'manualDispatchOrder', 'qrcodeInvite', 'shortUrlInvite'],
  serviceSettle: ['feeApply', 'parttimeFee'],
}

/** Menus of the project services, which votes, surveys and inspections have in common. */
const serviceMenus = [
  'projectServices',
  ...Object.entries(serviceItems).flatMap(([group, items]) =>
    [group, ...items.map((item) => `${group}.${item}`)].map((menu) => `projectServices.${menu}`),
  ),
]

/** Returns the menus of an app by their full codes, each with its functions. */
export function menusOf({ code, menus = {} }: AppRights): [code: string, func: string[]][] {
  // The services are added here and not in `appRights`, so code that needs every menu of an app
  // must call this function. An app with neither menus nor services, such as `settle`, gives an
  // empty list.
  const services = ['vote', 'wj', 'eval'].includes(code) ? serviceMenus : []
  return [...Object.entries(menus), ...services.map((menu): [string, string[]] => [menu, []])].map(([menu, func]) => [
    `${code}.${menu}`,
    func,
  ])
}

/**
 * The order of this list fixes the menu numbers. `vote` has 9 menus of its own and 15 services, so
 * it takes 7001 to 7024, and `eval.projectCalculate` gets 7025. One more menu in `vote` would move
 * that to 7026, along with all later ones. A code that isn't listed gives 7000.
 */
const menuCodes = appRights.flatMap((app) => menusOf(app).map(([code]) => code))

/** Returns the number by which roles name a menu. */
export const menuId = (code: string) => 7001 + menuCodes.indexOf(code)

/** Names of functions and menus, by the last part of their code. */
const names: Record<string, string> = {
  add: '新增',
  update: '修改',
  edit: '编辑',
  delete: '删除',
  audit: '审核',
  publishDirect: '直接发布',
  advancedSettings: '高级设置',
  experienceNetVote: '体验投票',
  statistics: '数据统计',
  buildResult: '单元统计',
  voteProcess: '投票进度',
  voteResult: '投票结果',
  voteRecord: '投票记录',
  joinCode: '表决票',
  visitRecord: '拜访记录',
  projectCalculate: '项目核算',
  writeRecord: '填写记录',
  detail: '业户详情',
  signupRecord: '报名记录',
  communityShare: '小区共享',
  itemRate: '项目评价',
  itemReport: '项目报告',
  summary: '项目总结',
  publishlog: '发布日志',
  projectServices: '项目服务',
  serviceCategory: '服务类目',
  offlineService: '线下服务',
  voiceService: '电话外呼',
  voiceCheckService: '外呼监票',
  noticeBannerService: '公告横幅',
  sendMaterialsService: '物料发放',
  servicePerson: '服务人员',
  members: '人员名单',
  manualDispatchOrder: '手动派单',
  qrcodeInvite: '扫码邀请',
  shortUrlInvite: '链接邀请',
  serviceSettle: '服务结算',
  feeApply: '费用申请',
  parttimeFee: '兼职费用',
}

/**
 * Takes plain functions such as `add` as well as full menu codes: `vote.statistics.voteResult` is
 * looked up as `voteResult`. Codes with the same last part therefore share a name, and a new right
 * needs an entry in `names`.
 */
export const nameOfRight = (code: string) => names[code.split('.').pop()!]
