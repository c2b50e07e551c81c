// The poll service: owners' meetings (vote subjects).
import { requestClient, type PageOfRows } from '@/common/utils/request'

export const pollOrgSubjectListPath = '/poll/org/subject/list'
export const pollVisitVoiceUrlAddPath = '/poll/visit/voice/url/add'

// --- Meetings at risk of missing their vote rate

export const pollSubjectWarningPagePath = '/poll/subject/warning/page'

/** How far a topic, or the meeting as a whole, is from the 66.67 % that it needs. */
export interface VoteRateWarning {
  title: string
  votePercent: number
  /** Votes still missing; 0: reached. */
  differenceVote: number
  voteAreaPercent: number
  /** Area still missing in m²; 0: reached. */
  differenceVoteArea: number
  currentVote: number
  totalVote: number
  currentVoteArea: number
  totalVoteArea: number
}

export interface RiskWarningSubject {
  subjectTitle: string
  communityName: string
  /** The time left: hours when above 0, else days. */
  hours: number
  days: number
  /** 2: each warning is about a topic, named by its own title. */
  relType: number
  warning?: VoteRateWarning[]
}

export const listRiskWarningSubjects = (body: { pageNo: number; pageSize: number }) =>
  requestClient.post<PageOfRows<RiskWarningSubject>>(pollSubjectWarningPagePath, body)
