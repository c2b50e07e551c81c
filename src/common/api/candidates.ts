// Candidates for an owners' committee.
import { requestClient, type PageOfRows } from '@/common/utils/request'

export const wjAppCandidateProjectHomePath = '/wj/app/candidate/project/home'
export const wjAppCandidateProjectPagePath = '/wj/app/candidate/project/page'
export const wjCandidateSignPagePath = '/wj/candidate/sign/page'
export const wjCandidateSignDeletePath = '/wj/candidate/sign/delete'
export const wjCandidateSignStatusModifyPath = '/wj/candidate/sign/status/modify'
export const wjCandidateSignDetailPath = '/wj/candidate/sign/detail'

export interface CandidateSignupProject {
  title: string
  signNum: number
}

export interface CandidateProjectQuery {
  communityId: number | string | null
  title: string
  pageNo: number
  pageSize: number
}

export const listHomeCandidateProjects = (body: CandidateProjectQuery) =>
  requestClient.post<PageOfRows<CandidateSignupProject>>(wjAppCandidateProjectHomePath, body)
