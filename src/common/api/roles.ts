// Roles that an organisation defines: the apps that a role grants, and the users who have the role.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import type { AppFunc } from './app'

export const secMaRoleCustomListPath = '/sec/ma/role/custom/list'
export const secMaRoleCustomCreatePath = '/sec/ma/role/custom/create'
export const secMaRoleCustomUpdatePath = '/sec/ma/role/custom/update'
export const secMaRoleCustomDeletePath = '/sec/ma/role/custom/delete'
export const secMaRoleCustomUserListPath = '/sec/ma/role/custom/user/list'
export const secMaRoleCustomUserRelatePath = '/sec/ma/role/custom/user/relate'
export const secMaRoleCustomContentListPath = '/sec/ma/role/custom/content/list'
export const secMaRoleCustomContentSavePath = '/sec/ma/role/custom/content/save'

export interface CustomRole {
  code: string
  name: string
  /** Number of apps that the role grants. A role without apps can't be given to users. */
  appsCount?: number | null
}

// --- What a role grants

/** Right that a role may grant. `auth`, declared in `AppFunc`, tells whether the role grants the right. */
export interface RoleRight extends AppFunc {
  name: string
}

interface RoleMenu extends RoleRight {
  id: number | string
  func?: RoleRight[] | null
}

/** A card of the home tab. */
interface RoleComponent extends RoleRight {
  id: number | string
  /** Picture that shows what the card looks like. */
  exampleImage?: string | null
}

export interface RoleApp extends RoleRight {
  func?: RoleRight[] | null
  menus?: RoleMenu[] | null
  components?: RoleComponent[] | null
}

export interface RoleAppGroup {
  code: string
  name: string
  apps?: RoleApp[] | null
}

/**
 * An app that the role grants. `func` has all functions, each with its `auth`; `menus` and `components` have only the granted ones.
 */
export interface RoleAppMeta {
  code: string
  func: AppFunc[]
  menus?: { id: RoleMenu['id']; func: AppFunc[] }[]
  components?: { id: RoleComponent['id'] }[]
}

export interface RoleName {
  roleName: string
  /** Empty for a new role. */
  code: string
}

export const listCustomRoles = (query: { search: string; pageNo: number; pageSize: number }) =>
  requestClient.get<PageOfRows<CustomRole>>(secMaRoleCustomListPath, query)
export const createCustomRole = (body: RoleName) => requestClient.post(secMaRoleCustomCreatePath, body)
export const renameCustomRole = (body: RoleName) => requestClient.post(secMaRoleCustomUpdatePath, body)
export const deleteCustomRole = (body: { code: string }) => requestClient.post(secMaRoleCustomDeletePath, body)
export const listRoleApps = (roleCode: string) => requestClient.get<RoleAppGroup[] | null>(secMaRoleCustomContentListPath, { roleCode })
export const saveRoleApps = (body: { roleCode: string; metas: RoleAppMeta[] }) => requestClient.post(secMaRoleCustomContentSavePath, body)

// --- Users who have a role

export const listRoleUsers = (roleCode: string) =>
  requestClient.get<{ userPhone: string }[] | null>(secMaRoleCustomUserListPath, { roleCode })
/** Replaces the users of a role by these users. */
export const relateRoleUsers = (body: { roleCode: string; userPhones: string[] }) => requestClient.post(secMaRoleCustomUserRelatePath, body)
