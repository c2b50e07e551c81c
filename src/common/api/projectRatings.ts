// Teamwork: ratings of a project and of its members.
import { requestClient } from '@/common/utils/request'
import type { enteredByStaff } from './teamworkCodes'

/** Path that switches ratings on or off. The server expects a GET request. */
export const teamworkTkProjectEvaluationSwitchChangePath = '/teamwork/tk/project/evaluation/switch/change'
export const teamworkTkProjectEvaluationDetailPath = '/teamwork/tk/project/evaluation/detail'
export const teamworkTkProjectUserEvaluationListPath = '/teamwork/tk/project/user/evaluation/list'
export const teamworkTkProjectEvaluationDimensionsPath = '/teamwork/tk/project/evaluation/dimensions'
export const teamworkTkProjectEvaluationMemberPath = '/teamwork/tk/project/evaluation/member'
export const teamworkTkProjectEvaluationAddPath = '/teamwork/tk/project/evaluation/add'
export const teamworkTkProjectEvaluationModifyPath = '/teamwork/tk/project/evaluation/modify'
export const teamworkTkMemberEvaluationStatusChangePath = '/teamwork/tk/member/evaluation/status/change'
export const teamworkTkUserEvaluationDetailPath = '/teamwork/tk/user/evaluation/detail'
export const teamworkTkUserEvaluationDelPath = '/teamwork/tk/user/evaluation/del'

/** Out of 100; some replies write it as text. */
type Score = number | string | null

/**
 * Carries a name but no code, which is enough for display. `ProjectEvaluationDetail` adds
 * `dimensionsCode`, because a rating that is sent back refers to its dimensions by code.
 */
interface DimensionScore {
  dimensionsName: string
  score?: Score
}

export interface ProjectEvaluationOverview {
  /** People may rate the project. */
  status: boolean
  score?: Score
  dimensionsResponse?: DimensionScore[] | null
}

/** Quality that a person could improve, to be ticked in a rating. */
export interface ImprovementTag {
  value: string
  name: string
  sort?: number
}
/**
 * `checked` may be missing or null, and both read as not ticked. A sent rating has no such flag:
 * its `tagList` is a plain list of strings.
 */
type OfferedTag = ImprovementTag & { checked?: boolean | null }

export interface MemberEvaluation {
  code: string
  memberName: string
  score?: Score
  status?: number
  tagList?: OfferedTag[] | null
}

/** Rating by one person, as the list shows it. */
export interface ProjectEvaluation {
  code: string
  source: number
  evaluationsName: string
  evaluationsPhone?: string | null
  visitorName?: string | null
  voiceUrl?: string | null
  score?: Score
  createDate: string
  content?: string | null
  dimensionsList?: DimensionScore[] | null
  /**
   * Members are grouped by tag. The outer list and the list within a group can each be null or
   * missing, so both levels need a guard.
   */
  memberEvaluationsList?: { userTagName: string; userTagValue: string; memberScoreList?: MemberEvaluation[] | null }[] | null
}

/** Rating as the form loads it. */
export interface ProjectEvaluationDetail extends Pick<ProjectEvaluation, 'voiceUrl' | 'content'> {
  evaluationsName?: string | null
  evaluationsPhone?: string | null
  dimensionsList?: (DimensionScore & { dimensionsCode: string })[] | null
  memberList?:
    | {
        userTagName: string
        userTagValue: string
        /**
         * A member is identified by `userCode` here, as in `SentEvaluation`, whereas
         * `MemberEvaluation` in the list has `code`.
         */
        memberScoreList?:
          { userCode: string; memberName: string; image?: string | null; score?: Score; tagList?: OfferedTag[] | null }[] | null
      }[]
    | null
}

/** Rating as the form sends it. The server expects `evaluationName`, but returns `evaluationsName`; the same holds for the phone. */
export interface SentEvaluation {
  evaluationName: string
  evaluationPhone: string
  voiceUrl: string
  content: string
  /**
   * Scores must be numbers here, while a loaded `Score` may be text, null or missing. A form that
   * loaded "85" has to send 85, and needs a rule for dimensions without a score.
   */
  dimensionsList: { dimensionsCode: string; score: number }[]
  /**
   * One flat list, unlike the groups in which members are loaded. Each entry carries the
   * `userTagValue` of its group instead: groups of two members and one member become three
   * entries.
   */
  memberScoreList: { userCode: string; score: number; tagList: string[]; userTagValue: string }[]
}

export interface EvaluationDimension {
  code: string
  name: string
}

/**
 * The groups that an empty form starts from. Improvement tags belong to the whole group here,
 * whereas a loaded rating has a `tagList` for each member. The fields are `tagName` and
 * `tagValue`, not `userTagName` and `userTagValue`.
 */
export interface EvaluationMemberGroup {
  tagName: string
  tagValue: string
  evaluationsTagList?: ImprovementTag[] | null
  memberList?: { code: string; name: string }[] | null
}

interface OfProject {
  projectCode: string
}
/**
 * Any object with a text `code` fits this type, so the compiler won't notice when the code of one
 * kind of record is passed for another.
 */
type ByCode = Pick<ProjectEvaluation, 'code'>

export const getProjectEvaluation = (query: OfProject) =>
  requestClient.get<ProjectEvaluationOverview | null>(teamworkTkProjectEvaluationDetailPath, query)
/**
 * The query names the project but not the wanted state, so a caller can't ask for "on" or "off"
 * explicitly.
 */
export const switchProjectEvaluation = (query: OfProject) => requestClient.get(teamworkTkProjectEvaluationSwitchChangePath, query)
export const listEvaluations = (query: OfProject) =>
  requestClient.get<ProjectEvaluation[] | null>(teamworkTkProjectUserEvaluationListPath, query)
/** Switches whether the rating that a member has received counts. */
export const switchMemberEvaluation = (body: ByCode) => requestClient.post(teamworkTkMemberEvaluationStatusChangePath, body)
export const deleteEvaluation = (body: ByCode) => requestClient.post(teamworkTkUserEvaluationDelPath, body)

export const listEvaluationDimensions = () => requestClient.get<EvaluationDimension[] | null>(teamworkTkProjectEvaluationDimensionsPath)
export const listEvaluationMembers = (query: OfProject) =>
  requestClient.get<EvaluationMemberGroup[] | null>(teamworkTkProjectEvaluationMemberPath, query)
/**
 * Gives the form its data in the loaded shape. Names, scores, member groups and tags must be
 * converted to `SentEvaluation` before `modifyEvaluation` can take them.
 */
export const getEvaluation = (query: ByCode) => requestClient.get<ProjectEvaluationDetail | null>(teamworkTkUserEvaluationDetailPath, query)
/**
 * A new rating has no code yet, so the body names the project and the source instead.
 * `enteredByStaff` is imported as a type, which ties `source` to its type without loading that
 * module at run time.
 */
export const addEvaluation = (body: SentEvaluation & OfProject & { source: typeof enteredByStaff }) =>
  requestClient.post(teamworkTkProjectEvaluationAddPath, body)
/**
 * The rating's own code replaces the project and the source, which aren't part of this body.
 */
export const modifyEvaluation = (body: SentEvaluation & ByCode) => requestClient.post(teamworkTkProjectEvaluationModifyPath, body)
