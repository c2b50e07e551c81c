// Canvassing for surveys, and candidates for an owners' committee; the older questionnaires: `questionnaires.ts`.
import { requestClient, type PageOfRows } from '@/common/utils/request'

// --- Candidates for an owners' committee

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

// --- Canvassing for a survey at the door

export const wjParticipantOfflineHousePagePath = '/wj/participant/offline/house/page'
export const wjParticipantInfoGetPath = '/wj/participant/info/get'
export const wjParticipantHouseInfoPath = '/wj/participant/house/info'
export const wjParticipantHouseTagListPath = '/wj/participant/house/tag/list'
export const wjSurveyOfflineVisitAddPath = '/wj/survey/offline/visit/add'
export const wjParticipantCustomerGetPath = '/wj/participant/customer/get'
export const wjParticipantModifyPath = '/wj/participant/modify'
export const wjSurveyOfflineVisitStatisticsPath = '/wj/survey/offline/visit/statistics'
