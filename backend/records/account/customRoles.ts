import type { CustomRole, RoleAppMeta } from '@/common/api/roles'
import { collection } from '../../collection'
import { fail } from '../../service'
import { appRights, menuId, menusOf } from './rights'
import { staffMembers } from './staff'

/** A role that an organisation has made for its people. */
export interface CustomRoleRecord extends Pick<CustomRole, 'code' | 'name'> {
  orgId: number
  userPhones: string[]
  /** Apps that the role grants, each with its rights. */
  metas: RoleAppMeta[]
}

const demoRoles: [name: string, apps: string[], people: number][] = [
  ['项目经理', ['vote', 'wj', 'eval', 'process', 'teamwork', 'settle'], 4],
  ['上门拜访员', ['vote', 'wj', 'owner'], 12],
  ['电话客服', ['vote', 'callSetting', 'visitSchedule'], 6],
  ['小区管家', ['community', 'owner', 'ownerChangeCheck', 'visitSchedule'], 9],
  ['承接查验与第三方评估工程师（杭州片区）', ['eval'], 5],
  ['换届工作组联络员', ['candidate', 'vote'], 2],
  ['财务审核', ['budgetAudit', 'outcomeAudit', 'cashOutCheck'], 2],
  ['报销专员', ['reimbursement'], 1],
  ['短信签名审核', ['smsSign'], 1],
  ['组织管理员', ['changeAgent', 'changeChannel', 'permission'], 1],
  ['新小区审核', ['communityAudit'], 0],
  ['实习生', [], 0],
]

/** Demo roles. They belong to staff who never log in, so that a demo login has only the rights of its own role. */
export const customRoles = collection<CustomRoleRecord>(() => {
  const phones = staffMembers()
    .slice(5)
    .flatMap(({ tel }) => tel || [])
  return demoRoles.map(([name, apps, people], index) => ({
    code: `CR${1001 + index}`,
    name,
    orgId: 2001,
    userPhones: phones.slice(index * 3, index * 3 + people),
    metas: apps.map(demoGrant),
  }))
})

/** Returns the rights of a demo role in an app: all functions except deleting, and no project services. */
function demoGrant(appCode: string): RoleAppMeta {
  const app = appRights.find(({ code }) => code === appCode)!
  const func = (codes: string[]) => codes.map((code) => ({ code, auth: code !== 'delete' }))
  const menus = menusOf(app)
    .filter(([code]) => !code.includes('projectServices'))
    .map(([code, functions]) => ({ id: menuId(code), func: func(functions) }))
  return {
    code: appCode,
    func: func(app.func ?? []),
    menus: menus.length ? menus : undefined,
    components: app.cards?.map(({ id }) => ({ id })),
  }
}

export const customRoleByCode = (asked: unknown) => customRoles.find(({ code }) => code === asked) ?? fail('角色不存在')
