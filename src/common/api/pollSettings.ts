// Settings of an owners' meeting: online votes, government platform, data lock, evidence.
import { requestClient } from '@/common/utils/request'

export const subjectConfigGetPath = '/poll/manage/subject/config/get'
export const onlineConfigModifyPath = '/poll/manage/online/config/modify'
export const zfConfigModifyPath = '/poll/manage/zf/config/modify'
export const voteLimitResetPath = '/poll/vote/limit/reset'
export const securityConfigGetPath = '/poll/subject/security/config/get'
export const securityConfigSetPath = '/poll/subject/security/config/set'
export const evidenceReChainPath = '/poll/evidence/reChain'
export const twcChannelGetPath = '/twc/org/config/channel/get'

/** Of one topic. */
export interface TopicOnlineConfig {
  code: string
  /** Warn who agrees to fewer options than allowed. */
  notEnoughWarn: boolean
  notEnoughWarnText?: string
}

export interface OpinionCollectConfig {
  title: string
  /** Rich text. */
  desc: string
  /** Nobody goes on without an opinion. */
  required: boolean
}

export interface SubjectOnlineConfig {
  communityId: number | string
  communityName: string
  /** A vote must be signed. */
  signSwitch: boolean
  opinionCollectSwitch: boolean
  opinionCollectConfig?: Partial<OpinionCollectConfig> | null
  /** Where opinions are asked for: 1 the entry page, 2 the ballot, 3 the page after the vote. */
  opinionCollectShowPage?: number[] | null
  topicOnlineConfigs?: TopicOnlineConfig[] | null
  /** Questionnaires to be answered after the vote. */
  relateWjs?: { title: string }[] | null
}

/** `type` 1: the settings of online votes. */
export const getPollSubjectConfig = (query: { subjectCode: string; type: 1 }) => requestClient.get<SubjectOnlineConfig>(subjectConfigGetPath, query)
