// Teamwork: the summary of a project, and the summaries of its members.
import { requestClient } from '@/common/utils/request'

export const teamworkTkProjectSummarizeDetailPath = '/teamwork/tk/project/summarize/detail'
export const teamworkTkProjectSummarizeModifyPath = '/teamwork/tk/project/summarize/modify'

/** Summary of a member in one role. A member with several roles has several summaries. */
export interface MemberSummary {
  userCode: string
  userName: string
  tagName?: string | null
  tagValue: string
  summarize?: string | null
}

export interface SummaryGroup {
  tagName: string
  tagValue: string
  sort?: number
  memberSummarizeList?: MemberSummary[] | null
}

export interface ProjectSummary {
  summarize?: string | null
  imageList?: string[] | null
  memberList?: SummaryGroup[] | null
}

/** Replaces all summaries: a member who is missing here loses the summary. */
export interface SentSummary {
  projectCode: string
  summarize: string
  imageList: string[]
  memberSummarizeList: { userCode: string; summarize: string; tagName: string; tagValue: string }[]
}

export const getProjectSummary = (query: { projectCode: string }) =>
  requestClient.get<ProjectSummary | null>(teamworkTkProjectSummarizeDetailPath, query)
export const modifyProjectSummary = (body: SentSummary) => requestClient.post(teamworkTkProjectSummarizeModifyPath, body)
