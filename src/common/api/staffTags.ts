// Teamwork: named groups of staff.
import { requestClient } from '@/common/utils/request'
import type { StaffTag } from './nodeContents'
import type { MemberRef } from './teamworkProjects'

export const teamworkTkTagListPath = '/teamwork/tk/tag/list'
export const teamworkTkTagAddPath = '/teamwork/tk/tag/add'
export const teamworkTkTagUserListPath = '/teamwork/tk/tag/user/list'
export const teamworkTkTagDelBatchPath = '/teamwork/tk/tag/del/batch'
export const teamworkTkTagModifyPath = '/teamwork/tk/tag/modify'
export const teamworkTkTagUserRelateModifyPath = '/teamwork/tk/tag/user/relate/modify'

export interface StaffTagMember {
  phone: string
  userName: string
}

export const listStaffTags = () => requestClient.get<StaffTag[] | null>(teamworkTkTagListPath)
export const createStaffTag = (body: { name: string }) => requestClient.post<Pick<StaffTag, 'code' | 'name'>>(teamworkTkTagAddPath, body)
export const renameStaffTag = (body: Pick<StaffTag, 'code' | 'name'>) => requestClient.post(teamworkTkTagModifyPath, body)
export const deleteStaffTags = (body: { tagCodeList: string[] }) => requestClient.post(teamworkTkTagDelBatchPath, body)
export const listStaffTagMembers = (query: { tagCode: string }) =>
  requestClient.get<StaffTagMember[] | null>(teamworkTkTagUserListPath, query)
/** Replaces the members of a tag: colleagues who are missing in `userList` lose the tag. */
export const setStaffTagMembers = (body: { code: string; userList: MemberRef[] }) =>
  requestClient.post(teamworkTkTagUserRelateModifyPath, body)
