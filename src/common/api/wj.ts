// The older questionnaires, and candidates for an owners' committee.
import { requestClient, type PageOfRows } from '@/common/utils/request'

// --- Candidates for an owners' committee

export const wjAppCandidateProjectHomePath = '/wj/app/candidate/project/home'
export const wjAppCandidateProjectPagePath = '/wj/app/candidate/project/page'
/**
 * The sign-up paths start with `/wj/candidate`, without the `app` segment of the two project paths
 * above, so the two groups share no prefix beyond `/wj`.
 */
export const wjCandidateSignPagePath = '/wj/candidate/sign/page'
export const wjCandidateSignDeletePath = '/wj/candidate/sign/delete'
export const wjCandidateSignStatusModifyPath = '/wj/candidate/sign/status/modify'
export const wjCandidateSignDetailPath = '/wj/candidate/sign/detail'

export interface CandidateSignupProject {
  title: string
  signNum: number
}

export interface CandidateProjectQuery {
  /**
   * `null` is accepted but the key cannot be left out, so a caller without a community has to say
   * so explicitly.
   */
  communityId: number | string | null
  title: string
  pageNo: number
  pageSize: number
}

/**
 * Passes the query on unchanged as the request body. No paging defaults are filled in, and one
 * call yields one page, so the caller advances `pageNo` itself.
 */
export const listHomeCandidateProjects = (body: CandidateProjectQuery) =>
  requestClient.post<PageOfRows<CandidateSignupProject>>(wjAppCandidateProjectHomePath, body)

// --- Older questionnaires

export const wjProjectPagePath = '/wj/project/page'
export const wjProjectStatusModifyPath = '/wj/project/status/modify'
export const wjProjectResultPagePath = '/wj/project/result/page'
export const wjResultInvalidPath = '/wj/result/invalid'
export const wjProjectResultDetailPath = '/wj/project/result/detail'
export const wjFormItemLogicListPath = '/wj/form/item/logic/list'
export const wjProjectInfoPath = '/wj/project/info'
export const wjProjectThemePath = '/wj/project/theme'
export const wjProjectItemListPath = '/wj/project/item/list'
export const wjProjectRecordingPath = '/wj/project/recording'
export const wjProjectTicketResultAddPath = '/wj/project/ticket/result/add'
export const wjProjectSettingGetPath = '/wj/project/setting/get'
export const wjProjectSettingUpdatePath = '/wj/project/setting/update'
export const wjProjectCommunityListPath = '/wj/project/community/list'
/**
 * `listOpenQuestionnaires` reads the reply from this path as a plain array, not as a `PageOfRows`
 * like the candidate list.
 */
export const wjProjectNotEndListPath = '/wj/project/not/end/list'

/**
 * The type argument of the request only describes the reply; nothing here checks at run time that
 * both fields are present.
 */
export interface OpenQuestionnaire {
  name: string
  projectKey: string
}

/** Those that can still be answered, by a part of their name. */
export const listOpenQuestionnaires = (name = '') => requestClient.get<OpenQuestionnaire[]>(wjProjectNotEndListPath, { name })

// --- Canvassing for an older questionnaire

export const wjPartakerCountPath = '/wj/partaker/count'
export const wjPartakerOfflineResultAddPath = '/wj/partaker/offline/result/add'
export const wjPartakerPagePath = '/wj/partaker/page'
export const wjOfflineCodeGetPath = '/wj/offline/code/get'
export const wjOfflinePartakerHousePagePath = '/wj/offline/partaker/house/page'
/**
 * Differs from `wjSurveyOfflineVisitAddPath` in `wjParticipants.ts` only by the missing `survey`
 * segment. That one takes a `SurveyDoorVisit`, so the two must not be swapped.
 */
export const wjOfflineVisitAddPath = '/wj/offline/visit/add'
export const wjVisitRecordQueryPath = '/wj/visit/record/query'
export const wjWmPartakerOwnerInfoPath = '/wj/wm/partaker/owner/info'
export const wjSinglePartakerInfoGetPath = '/wj/single/partaker/info/get'
