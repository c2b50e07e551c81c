// Settings of an owners' meeting: online votes, government platform, data lock, evidence.
import { requestClient } from '@/common/utils/request'
import type { ManageContact } from './res'

export const subjectConfigGetPath = '/poll/manage/subject/config/get'

// --- Online votes

export const onlineConfigModifyPath = '/poll/manage/online/config/modify'
export const voteLimitResetPath = '/poll/vote/limit/reset'

/** A button on the online ballot, with the text that voters see. */
export interface TopicButtonConfig {
  /** 1 agree, 2 object, 3 abstain, 4 with the majority, 5 not with it, 9 repeal. */
  type: number
  /** Text for the voters. */
  text: string
  canModifyTextFlag: boolean
  /** The usual wording, added by the app. */
  defaultText?: string
}

export interface TopicOnlineConfig {
  code: string
  title?: string
  buttonList?: TopicButtonConfig[] | null
  /** Warn voters who agree to fewer options than allowed. */
  notEnoughWarn: boolean
  notEnoughWarnText?: string
}

export interface OpinionCollectConfig {
  title: string
  /** Rich text. */
  desc: string
  /** Voters must enter an opinion before they can go on. */
  required: boolean
}

/** The server may return further settings. The app sends them back unchanged. */
export interface SubjectOnlineConfig {
  communityId: number | string
  communityName: string
  /** The meeting stands on the list of the mini program. */
  displayOnWechatMini?: boolean
  /** When votes may be cast online; empty: as long as the meeting runs. */
  startDate?: string
  endDate?: string
  /** Voters see how many take part. */
  showJoinNumSwitch?: boolean
  /** Voters see which houses have voted. */
  showVoteSwitch?: boolean
  /** People who are notified of changed owner data. */
  ownerModifyNotices?: ManageContact[] | null
  /** Evidence of each vote is kept, by the unit `chainChannel`. */
  twcSwitch?: boolean
  chainChannel?: string | number | null
  /** How voters prove who they are; 1: by SMS. */
  authType?: number[] | null
  /** Voters type the four digits in the middle of their phone number. */
  inputPhoneNumSwitch?: boolean
  /** Highest number of votes in a day from one phone number, one WeChat account and one IP address. */
  phoneDayVoteTime?: number
  wechatDayVoteTime?: number
  ipDayVoteTime?: number
  /** A vote must be signed. */
  signSwitch: boolean
  opinionCollectSwitch: boolean
  opinionCollectConfig?: Partial<OpinionCollectConfig> | null
  /** Pages that ask for opinions: 1 the entry page, 2 the ballot, 3 the page after the vote. */
  opinionCollectShowPage?: number[] | null
  topicOnlineConfigs?: TopicOnlineConfig[] | null
  /** Questionnaires to be answered after the vote. */
  relateWjs?: RelatedQuestionnaire[] | null
  /** The fields below are only returned, never sent. */
  code?: string
  previewSwitch?: boolean
  phoneSubjectVoteTime?: number
  wechatSubjectVoteTime?: number
  ipSubjectVoteTime?: number
}

export interface RelatedQuestionnaire {
  title: string
  projectKey?: string
  /** Some replies use this name for `projectKey`. */
  code?: string
}

/** Replaces all settings: a setting that isn't sent is deleted. `relateWjs` holds the keys of the questionnaires. */
export type SavedOnlineConfig = Partial<Omit<SubjectOnlineConfig, 'relateWjs'>> & { subjectCode: string; relateWjs: string[] }

/** `type` 1: the settings of online votes. */
export const getPollSubjectConfig = (query: { subjectCode: string; type: 1 }) =>
  requestClient.get<SubjectOnlineConfig>(subjectConfigGetPath, query)
export const saveOnlineConfig = (body: SavedOnlineConfig) => requestClient.post(onlineConfigModifyPath, body)

/** Resets today's limit of a phone number, so that the number can vote again. `subjectCode`: code of the meeting or survey. */
export const resetVoteRiskLimit = (body: { subjectCode: string; phone: string }) => requestClient.post(voteLimitResetPath, body)

// --- Evidence of votes

export const twcChannelGetPath = '/twc/org/config/channel/get'
export const evidenceReChainPath = '/poll/evidence/reChain'

/** Unit that keeps evidence: an organisation, such as a notary's office. Its code and its name may stand in any of several fields. */
export type EvidenceChainChannel = Record<string, unknown>

type EvidenceChainChannels = EvidenceChainChannel[] | Partial<Record<'data' | 'list' | 'channels', EvidenceChainChannel[]>> | null

/** Returns the units that can keep evidence of meetings (1) or surveys (2). For surveys, an entry with the code 0 means "no evidence". */
export const getEvidenceChainChannels = (projectType: 1 | 2) => requestClient.get<EvidenceChainChannels>(twcChannelGetPath, { projectType })
/** Stores the evidence of all votes whose evidence isn't stored yet. */
export const reChainEvidence = (subjectCode: string) => requestClient.post(evidenceReChainPath, { subjectCode })

// --- The government's platform

export const zfConfigModifyPath = '/poll/manage/zf/config/modify'

export interface SubjectZfConfig {
  /**
   * 1: one code applies to the whole meeting, and stands in the first entry of `relateList`. Otherwise each entry has a code for its
   * own topics.
   */
  type: number
  syncSwitch: boolean
  /** "hangzhou" or "huzhou". */
  zfRegion: string
  relateList: ZfRelateItem[]
}

export interface ZfRelateItem {
  /** Given out by the platform. */
  authCode: string
  topics?: { code: string; title: string }[] | null
}

export interface SavedZfConfig extends Pick<SubjectZfConfig, 'zfRegion' | 'syncSwitch'> {
  subjectCode: string
  relateList: { targetCodes: string[]; authCode: string }[]
}

export const getZfConfig = (subjectCode: string) =>
  requestClient.get<Partial<SubjectZfConfig> | null>(subjectConfigGetPath, { subjectCode, type: 3 })
export const saveZfConfig = (body: SavedZfConfig) => requestClient.post(zfConfigModifyPath, body)

// --- Data lock

export const securityConfigGetPath = '/poll/subject/security/config/get'
export const securityConfigSetPath = '/poll/subject/security/config/set'

/** Lock that hides data of a meeting, such as results or votes, until `unlockTime`. */
export interface SubjectLockConfig {
  open: boolean
  unlockTime: string
  groups: LockGroup[]
}

export interface LockGroup {
  name: string
  list: LockItem[] | null
}

export interface LockItem {
  name: string
  authBusiCode: string
  locked: boolean
}

export interface SavedLockConfig extends Pick<SubjectLockConfig, 'open' | 'unlockTime'> {
  lockAuthBusiCodes: string[]
}

export const getLockConfig = (subjectCode: string) =>
  requestClient.get<{ lockConfig?: Partial<SubjectLockConfig> | null } | null>(securityConfigGetPath, { subjectCode })
export const saveLockConfig = (subjectCode: string, lockConfig: SavedLockConfig) =>
  requestClient.post(securityConfigSetPath, { subjectCode, lockConfig })
