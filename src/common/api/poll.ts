// Owners' meetings and their schedules. The other requests of the poll service are in pollBallot (topics and ballots), pollElectors
// (voters and visits), pollTickets (votes), pollResults and pollSettings.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import type { SubjectTopic } from './pollBallot'

export const pollSubjectPagePath = '/poll/manage/subject/page'
export const subjectTotalDetailPath = '/poll/manage/subject/total/detail'
export const subjectScheduleModifyPath = '/poll/subject/schedule/modify'
export const communitySubjectListPath = '/poll/manage/community/subject/list'
export const subjectCallerListPath = '/poll/subject/caller/list'
export const pollOrgSubjectListPath = '/poll/org/subject/list'

export interface VoteSubject {
  code: string
  title: string
  communityId: number | string
  communityName: string
  /** 1 waits for its publication, 5 not started, 6 running, 7 ended; others are known by `statusText` only. */
  status: number
  statusText: string
  /** Address of the cover. */
  image: string
  /** "2026-12-31 08:30", without seconds. */
  startDate: string
  endDate: string
  /** Time left until the end, in hours if `hourCountdown` is above 0, else in days. Both are 0 or null if there is no countdown. */
  hourCountdown?: number | null
  dayCountdown?: number | null
  /** 1: all topics have the same voters; any other value: each topic has its own voters; missing: unknown. */
  electorRelateType?: number | null
  /** Turnout by votes and by area, such as "45.50%". */
  votePercent: string
  areaPercent: string
  /** Numbers of return visits still to be made, and of owner changes still to be checked. */
  appointmentCount: number
  ownerModifyCount: number
}

export interface SubjectQuery {
  /** null: all. */
  status: number | null
  /** Part of the title. */
  title: string
  communityId: number | string | null
  /** -1 as number and size of the page: all meetings at once. */
  pageNo: number
  pageSize: number
}

export interface CommunitySubject {
  code: string
  title: string
  /** "2026-12-31 08:30", without seconds. */
  startDateText: string
  endDateText: string
}

export interface VoteSubjectDetail extends VoteSubject {
  desc: string
  /** People who take part. */
  scopeDesc?: string
  electorRelateTypeText: string
  /** Persons in charge. */
  contactList?: { contactName: string; contactPhone?: string }[] | null
  totalRights: number
  /** In m². */
  totalRightsArea: number
  /** Text that tells how the votes of an owner with several houses are merged. */
  mergeTypeText?: string
  publishChannels: string
  /** Evidence of each vote is kept. */
  twcSwitch: boolean
  /** Percent-encoded. */
  noticeUrl?: string
  schedule?: SubjectSchedule | null
  /** Schedule as a text that the server has generated. The free text inside `schedule` is another text. */
  scheduleText?: string
  topicList?: SubjectTopic[] | null
}

export const listPollSubjects = (body: SubjectQuery) => requestClient.post<PageOfRows<VoteSubject>>(pollSubjectPagePath, body)
/** All published meetings of a community, to choose one of them. */
export const listCommunitySubjects = (query: { communityId: number | string }) =>
  requestClient.get<CommunitySubject[] | null>(communitySubjectListPath, query)
export const getPollSubjectDetail = (query: { subjectCode: string }) => requestClient.get<VoteSubjectDetail>(subjectTotalDetailPath, query)
/** The numbers from which a meeting's owners are called. */
export const listSubjectCallers = (query: { subjectCode: string }) => requestClient.get<string[] | null>(subjectCallerListPath, query)
/** The published meetings that an organisation looks after. */
export const listOrganisationSubjects = (orgId: number) =>
  requestClient.get<Pick<VoteSubject, 'code' | 'title'>[] | null>(pollOrgSubjectListPath, { orgId })

// --- The schedule of a meeting

/** Times and places of a meeting, in groups such as `notice`. The server may leave out a group or a text, or return null instead. */
export interface SubjectSchedule {
  /** Published. */
  scheduleSwitch: boolean
  /** 1: the schedule consists of the groups below. 2: it is the free text in `scheduleText`. */
  modeType: number
  /** Free text of the operator. */
  scheduleText: string
  notice?: { startDate?: string; endDate?: string; place?: string } | null
  sealBox?: { date?: string; place?: string } | null
  onlineVote?: { startDate?: string; endDate?: string; desc?: string } | null
  callVote?: { startDate?: string; endDate?: string; desc?: string } | null
  offlineVote?: ScheduledVisits | null
  site?: ScheduledVisits | null
  vocalingTicket?: { dateTime?: string; place?: string } | null
  otherList?: { title?: string; content?: string }[] | null
}

export interface ScheduledVisits {
  dataTimeList?: ScheduledTime[] | null
  desc?: string
}

/** First and last day ("2026-12-31"), and the hours that hold on each of these days ("18:30"). */
export interface ScheduledTime {
  startDate?: string
  endDate?: string
  startTime?: string
  endTime?: string
  /** Left empty by the app. */
  timeRange?: unknown[]
}

/** Replaces the whole schedule: the server deletes each group that `body` lacks. */
export const saveSubjectSchedule = (body: SubjectSchedule & { subjectCode: string }) => requestClient.post(subjectScheduleModifyPath, body)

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
  /** Time left until the meeting ends, in hours if `hours` is above 0, otherwise in days. */
  hours: number
  days: number
  /** 2: each entry of `warning` is about one topic, which its `title` names. Otherwise the entry is about the whole meeting. */
  relType: number
  warning?: VoteRateWarning[]
}

export const listRiskWarningSubjects = (body: { pageNo: number; pageSize: number }) =>
  requestClient.post<PageOfRows<RiskWarningSubject>>(pollSubjectWarningPagePath, body)
