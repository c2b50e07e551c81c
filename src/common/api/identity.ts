// On whose behalf the app works: the accounts of a person, and the organisations that an operator may act for.
import { requestClient } from '@/common/utils/request'

// --- Accounts

export const secMaUserListPath = '/sec/ma/user/list'
export const secMaUserChangePath = '/sec/ma/user/change'

export interface UserAccount {
  phone: string
  opId: number
  orgName: string
  /** The user is working under this account. */
  active: boolean
}

export const listUserAccounts = () => requestClient.get<UserAccount[] | null>(secMaUserListPath)
/** Switches the account. The login token stays the same, but stands for the other account from now on. */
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

/** `total` is the number of pages on some servers, and the number of organisations on others. */
export const listOrganizations = (body: OrganizationQuery) =>
  requestClient.post<{ data?: Organization[] | null; total?: number | null } | null>(organizePageListPath, body)
export const changeOwnOrganization = (query: { agentId: Organization['id']; operatorId: number }) =>
  requestClient.get(organizeChangePath, query)
/** Changes the organisation of a colleague. */
export const changeOrganizationOf = (body: OrganizationChange) => requestClient.post(voteOperChangeOrganizePath, body)
