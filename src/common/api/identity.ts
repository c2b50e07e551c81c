// On whose behalf the app works: the accounts of a person, and the organisations that an operator may act for.
import { requestClient } from '@/common/utils/request'

// --- Accounts

export const secMaUserListPath = '/sec/ma/user/list'
export const secMaUserChangePath = '/sec/ma/user/change'

export interface UserAccount {
  phone: string
  opId: number
  orgName: string
  /** The one in use. */
  active: boolean
}

export const listUserAccounts = () => requestClient.get<UserAccount[] | null>(secMaUserListPath)
/** The login then stands for the other account. */
export const changeUserAccount = (body: Pick<UserAccount, 'phone' | 'opId'>) => requestClient.post(secMaUserChangePath, body)

// --- Organisations

export const organizePageListPath = '/sec/organize/page/list'
export const organizeChangePath = '/sec/organize/change'
export const voteOperChangeOrganizePath = '/vote/oper/changeOrganize.do'

export interface Organization {
  id: number | string
  name: string
}

export interface OrganizationQuery {
  channelType: number | string
  orgName: string
  pageNo: number
  pageSize: number
}

export interface OrganizationChange {
  agentId: Organization['id']
  agentName: string
  operId: number | string
  operName: string
}

/** Some servers count pages in `total`, some organisations. */
export const listOrganizations = (body: OrganizationQuery) =>
  requestClient.post<{ data?: Organization[] | null; total?: number | null } | null>(organizePageListPath, body)
/** Of the user. */
export const changeOwnOrganization = (query: { agentId: Organization['id']; operatorId: number }) =>
  requestClient.get(organizeChangePath, query)
/** Of somebody else. */
export const changeOrganizationOf = (body: OrganizationChange) => requestClient.post(voteOperChangeOrganizePath, body)
