/** What there is to grant in an app: functions of the app itself, and menus with functions of their own. */
export interface AppRights {
  code: string
  name: string
  func?: string[]
  menus?: Record<string, string[]>
}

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
  },
  { code: 'eval', name: '评估监理', menus: { projectCalculate: [] } },
  { code: 'wj', name: '问卷调查', func: ['update'], menus: { writeRecord: change } },
  { code: 'ownerChangeCheck', name: '变更审核', func: ['update'] },
  { code: 'community', name: '小区管理', func: ['add', 'update'] },
  { code: 'owner', name: '业户管理', menus: { detail: change } },
  { code: 'process', name: '项目流程', func: change },
  { code: 'candidate', name: '候选人报名', menus: { signupRecord: ['update', 'delete'] } },
  { code: 'cashOutCheck', name: '兑换审核', func: ['update'] },
  { code: 'changeChannel', name: '切换账号', func: ['update'] },
  { code: 'changeAgent', name: '切换组织', func: ['update'] },
  { code: 'callSetting', name: '外呼配置', func: ['add', 'edit', 'update', 'delete'] },
  { code: 'permission', name: 'APP权限', func: change },
  { code: 'smsSign', name: '短信签名', func: ['update'] },
  { code: 'communityAudit', name: '小区审核', func: ['update'], menus: { communityShare: ['add', 'delete'] } },
  { code: 'visitSchedule', name: '预约回访', func: ['update'] },
  {
    code: 'teamwork',
    name: '项目协作',
    menus: { 'item.itemRate': [], 'item.itemReport': [], 'item.summary': [], 'worklog.publishlog': ['publishDirect'] },
  },
  { code: 'settle', name: '项目结算' },
  { code: 'budgetAudit', name: '预算审核', func: ['audit'] },
  { code: 'outcomeAudit', name: '支出申请审核', func: ['audit'] },
  { code: 'reimbursement', name: '报销中心' },
  // The app doesn't know this one: it stands for a module that a later version brings.
  { code: 'parking', name: '车位管理' },
]

const serviceItems = {
  serviceCategory: ['offlineService', 'voiceService', 'voiceCheckService', 'noticeBannerService', 'sendMaterialsService'],
  servicePerson: ['members', 'manualDispatchOrder', 'qrcodeInvite', 'shortUrlInvite'],
  serviceSettle: ['feeApply', 'parttimeFee'],
}

/** The project services, which votes, surveys and inspections have in common. */
export const serviceMenus = [
  'projectServices',
  ...Object.entries(serviceItems).flatMap(([group, items]) =>
    [group, ...items.map((item) => `${group}.${item}`)].map((menu) => `projectServices.${menu}`),
  ),
]
