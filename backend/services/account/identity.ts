/*
 * Lists the accounts of a person, switches between them, and moves users and staff to another
 * organisation. A switch of account turns the session to another opId, while a change of
 * organisation rewrites the orgId of the current user and keeps the session as it is.
 */
import type { Organization, OrganizationChange, OrganizationQuery, UserAccount } from '@/common/api/identity'
import type { StaffMember } from '@/common/api/crm'
import { organisationById, organisations } from '../../records/account/organisations'
import { moveStaff, staffMembers } from '../../records/account/staff'
import { accountsOfPerson } from '../../records/account/users'
import { cut, fail, pageOf, service, type Call } from '../../service'
import { turnLogin } from '../../sessions'

export default service({
  'GET /sec/ma/user/list': ({ user }): UserAccount[] =>
    accountsOfPerson(user).map((account) => ({
      phone: account.login,
      opId: account.opId,
      orgName: organisationById(account.orgId).orgName,
      active: account === user,
    })),

  'POST /sec/ma/user/change': ({ body, user, token }: Call<Pick<UserAccount, 'phone' | 'opId'>>) => {
    // Looks only among the caller's own accounts, and opId and phone must both match, so an opId
    // of another person ends in the failure.
    const account = accountsOfPerson(user).find(({ opId, login }) => opId === body.opId && login === body.phone) ?? fail('账号不存在')
    // The reply carries no new token: the client goes on with the one it has.
    turnLogin(token, account.opId)
  },

  'POST /sec/organize/page/list': ({ body }: Call<OrganizationQuery>): { data: Organization[]; total: number } => {
    // A blank name matches all organisations of the channel, since every text includes the empty
    // one.
    const found = organisations.filter(
      ({ orgName, channelType }) => channelType === Number(body.channelType) && orgName.includes(body.orgName.trim()),
    )
    // The total counts the matches before the cut, so a client can work out the number of pages.
    return { data: cut(found, body.pageNo, body.pageSize).page.map(({ id, orgName: name }) => ({ id, name })), total: found.length }
  },

  'GET /sec/organize/change': ({ query, user }) => {
    if (Number(query.operatorId) !== user.opId) fail('只能切换本人的组织')
    user.orgId = organisationById(query.agentId).orgId
  },

  'POST /vote/oper/changeOrganize.do': ({ body }: Call<OrganizationChange>) => moveStaff(body.operId, organisationById(body.agentId).orgId),

  'GET /crm/dept/staff/list': ({ query }) =>
    pageOf<StaffMember>(
      staffMembers().filter(({ staffName }) => staffName.includes(query.staffName ?? '')),
      query,
    ),
})
