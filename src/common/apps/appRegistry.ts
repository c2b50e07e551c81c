/*
 * Connects the app codes that the server grants with names and entry pages of this program.
 * `openApp.ts` looks up a page by its code; a code without an entry gives undefined there, and
 * nothing opens. `rights.ts` searches the other way, from a page's address to the first code that
 * has it, so two entries with the same `url` would refresh the rights of the first one only.
 */
import type { PagePath } from '@/config/routes'

/** Widget of an app on the home tab. */
export interface AppWidgetDef {
  /** Second part of the code that the server sends, such as "riskWarning" in "vote.riskWarning". */
  code: string
  /**
   * May differ from `code`: "riskWarning" goes with "riskComp", while "visitScheduleComp" is the
   * same in both.
   */
  compName: string
  /**
   * The app's `name`, a slash and the widget's own title, as in "业主大会/风险预警".
   */
  name: string
}

export interface AppRegistryEntry {
  name: string
  /** Entry page of the app. */
  url: PagePath
  /**
   * Left out for apps without a widget, so code that reads it must allow for undefined.
   */
  comp?: AppWidgetDef[]
}

/** Apps that this version can open, by their codes. */
export const appRegistry: Record<string, AppRegistryEntry> = {
  vote: {
    name: '业主大会',
    url: '/pages/workspace/vote/index/index',
    comp: [{ code: 'riskWarning', compName: 'riskComp', name: '业主大会/风险预警' }],
  },
  eval: { name: '评估监理', url: '/pages/workspace/eval/manage/index' },
  wj: { name: '问卷调查', url: '/pages/workspace/survey/index' },
  ownerChangeCheck: { name: '变更审核', url: '/pages/workspace/manage/owner/applyCheck/index' },
  community: { name: '小区管理', url: '/pages/workspace/manage/community/index' },
  owner: { name: '业户管理', url: '/pages/workspace/manage/owner/index' },
  process: { name: '项目流程', url: '/pages/workspace/process/indexbox' },
  candidate: {
    name: '候选人报名',
    url: '/pages/workspace/ywh/index',
    comp: [{ code: 'result', compName: 'ywhSignComp', name: '候选人报名/候选人报名' }],
  },
  cashOutCheck: { name: '兑换审核', url: '/pages/user/amountAudit/amountApplyList' },
  changeChannel: { name: '切换账号', url: '/pages/user/account/account' },
  changeAgent: { name: '切换组织', url: '/pages/user/organize/operator' },
  callSetting: { name: '外呼配置', url: '/pages/workspace/callSetting/callSettingPage' },
  permission: { name: 'APP权限', url: '/pages/user/permission/roleList' },
  smsSign: { name: '短信签名', url: '/pages/workspace/sms/smsSignPage' },
  communityAudit: { name: '小区审核', url: '/pages/workspace/manage/community/communityAuditPage' },
  visitSchedule: {
    name: '预约回访',
    url: '/pages/workspace/visitSchedule/index',
    comp: [{ code: 'visitScheduleComp', compName: 'visitScheduleComp', name: '预约回访/预约回访' }],
  },
  teamwork: { name: '项目协作', url: '/pages/workspace/teamwork/index' },
  settle: { name: '项目结算', url: '/pages/user/projectSettle/index' },
  budgetAudit: { name: '预算审核', url: '/pages/workspace/finanical/budget/index' },
  outcomeAudit: { name: '支出申请审核', url: '/pages/workspace/finanical/outcomeApply/index' },
  reimbursement: { name: '报销中心', url: '/pages/workspace/reimbursement/index' },
}
