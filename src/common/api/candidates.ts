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

export interface CandidateProjectSearch {
  communityId: number | string | null
  title: string
  status?: number
  pageNo: number
  pageSize: number
}

/** An activity in which owners put themselves forward. */
export interface CandidateActivity extends CandidateSignupProject {
  projectCode: string
  /** 1 to be published, 2 under way, 3 paused, 4 ended. */
  status: number
  statusMsg: string
  createDate: string
  typeMsg: string
  effDate: string
  expDate: string
}

export const listHomeCandidateProjects = (body: CandidateProjectSearch) =>
  requestClient.post<PageOfRows<CandidateSignupProject>>(wjAppCandidateProjectHomePath, body)
export const listCandidateActivities = (body: CandidateProjectSearch) =>
  requestClient.post<PageOfRows<CandidateActivity>>(wjAppCandidateProjectPagePath, body)

/** An owner who has signed up. */
export interface CandidateSignUp {
  code: string
  name: string
  /** "男" or "女". */
  sexMsg: string
  /** 1 waiting, 2 candidate in reserve, 3 candidate, 4 refused. */
  status: number
  statusMsg: string
  houseName?: string
  /** In m². */
  buildArea?: number
  certCode?: string
  phoneNum?: string
  politicalMsg?: string
  /** Remark of the auditor. */
  remark?: string
  createDate: string
}

export interface CandidateSignUpSearch {
  /** House, name or phone number. */
  search: string
  status?: number
  projectCode: string
  pageNo: number
  pageSize: number
}

export interface CandidateAudit extends Pick<CandidateSignUp, 'code' | 'status'> {
  remark: string
}

/** Data that the owner entered when signing up. Pictures, the video and papers are given by their addresses. */
export interface CandidateSignUpDetail extends Pick<CandidateSignUp, 'name' | 'houseName' | 'buildArea' | 'certCode'> {
  headImg?: string
  slogan?: string
  politicalText?: string
  workName?: string
  workCompany?: string
  educationText?: string
  /** Text that tells whether the owner owes fees. */
  arrearsStatusText?: string
  resume?: string
  video?: string
  certCodeImg?: string
  certCodeBackImg?: string
  ownershipFiles?: string[] | null
}

export const listCandidateSignUps = (body: CandidateSignUpSearch) =>
  requestClient.post<PageOfRows<CandidateSignUp>>(wjCandidateSignPagePath, body)
export const getCandidateSignUp = (code: string) => requestClient.post<CandidateSignUpDetail>(wjCandidateSignDetailPath, { code })
export const auditCandidateSignUp = (body: CandidateAudit) => requestClient.post(wjCandidateSignStatusModifyPath, body)
export const deleteCandidateSignUp = (code: string) => requestClient.post(wjCandidateSignDeletePath, { code })
