// Settings of the user and the organisation, and what the app says about itself.
import { requestClient } from '@/common/utils/request'

// --- Settings

export const secMaUserAppConfigGetPath = '/sec/ma/user/app/config/get'
export const secMaUserAppConfigSetPath = '/sec/ma/user/app/config/set'
export const secOrganizeConfigPath = '/sec/organize/config'

/** The user's own settings. */
export interface AppSettings {
  /** The kinds of service whose orders the user takes without being asked. */
  autoOrderChannels?: number[] | null
}

export const fetchAppSettings = () => requestClient.get<AppSettings | null>(secMaUserAppConfigGetPath)
export interface OrganizeConfig {
  mini?: { appOriginId?: string | null } | null
}

export const fetchOrganizeConfig = () => requestClient.post<OrganizeConfig | null>(secOrganizeConfigPath)
export const saveAppSettings = (settings: AppSettings) => requestClient.post(secMaUserAppConfigSetPath, settings)

// --- About the app

export const voteBaseGetVersionPath = '/vote/base/getVersion.do'
export const ballotWmSubjectAboutUsPath = '/ballot/wm/subject/about/us'

export interface CompanyPresentation {
  /** Address of a picture. */
  aboutUsPic?: string | null
  /** Plain text, in which entities such as "&nbsp;" may stand. */
  aboutUs?: string | null
  /** Company that supports the app. */
  support?: string | null
}

export const fetchCompanyPresentation = () => requestClient.get<CompanyPresentation>(ballotWmSubjectAboutUsPath)

// --- AI adviser

export const secOpenaiTokenConsumePath = '/sec/openai/token/consume'

/** Permission to ask the adviser. */
export interface AiUsageGate {
  /** The service is switched on. */
  open: boolean
  /** This user may ask now. */
  accessAllowed: boolean
  /** Reason for a refusal. */
  limitText?: string
}

/** Counts a question to the adviser, and returns whether the user may ask it. Call once before each question. */
export const consumeAiToken = () => requestClient.post<AiUsageGate | null>(secOpenaiTokenConsumePath)
