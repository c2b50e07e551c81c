// Settings of the app on the server: the user's apps and rights, texts and links, terminals.
import { requestClient } from '@/common/utils/request'

export const secAppConfigTextsPath = '/sec/app/config/texts'
export const secAppConfigUrlsPath = '/sec/app/config/urls'
export const secMaUserAppsListPath = '/sec/ma/user/apps/list'
export const secMaUserAppsComponentListPath = '/sec/ma/user/apps/component/list'
export const secMaUserAppsMenuListPath = '/sec/ma/user/apps/menu/list'
export const secAppConfigAdvertisesPath = '/sec/app/config/advertises'
export const secOrganizeListPath = '/sec/organize/list'
export const secMaUserByNickPath = '/sec/ma/user/by/nick'
export const secDeviceTerminalRecordPath = '/sec/device/terminal/record'
export const secMaUserOrgRelatePath = '/sec/ma/user/org/relate'
export const secDeviceTerminalModifyPath = '/sec/device/terminal/modify'
export const secDeviceTerminalInfoGetPath = '/sec/device/terminal/info/get'

/** A function within an app or a menu: "add", "update", "audit" ... */
export interface AppFunc {
  code: string
  /** True if the user may use the function. If false, its button is shown, but a tap only says "无权限". */
  auth: boolean
}

export interface AppMenu {
  /** Full code, which begins with the app's code: "vote.statistics.voteResult". */
  code: string
  auth: boolean
  func?: AppFunc[] | null
}

/** A business module that the server grants to the user. */
export interface UserApp {
  code: string
  name: string
  /** Address of a picture. */
  icon?: string | null
  auth: boolean
  menus?: AppMenu[] | null
  func?: AppFunc[] | null
}

export interface UserApps {
  /** Apps for the home tab, which shows the first four. */
  defaultApps?: UserApp[] | null
  groups?: { name: string; apps?: UserApp[] | null }[] | null
}

/** A picture at the top of the home tab. */
export interface HomeBanner {
  imageUrl: string
  /** Colour of the strip behind the status bar. */
  topBarColor?: string
}

export interface AppConfigText {
  code: string
  context: string
}

export interface AppConfigUrl {
  code: string
  url: string
}

/** This device as the server knows it. */
export interface TerminalRecord {
  code: string
  serialNum?: string
  /** Person in charge of the device. */
  dutyName?: string
  orgId?: string | number
  orgName?: string
}

/** Organisation whose owners' meetings the user can choose for an appointment. */
export interface RelatedOrganisation {
  orgId: number
  orgName: string
}

export const fetchAppConfigTexts = (asked: { codes: string[] }) => requestClient.post<AppConfigText[]>(secAppConfigTextsPath, asked)

export const fetchAppConfigUrls = (asked: { codes: string[] }) => requestClient.post<AppConfigUrl[]>(secAppConfigUrlsPath, asked)

export const listUserApps = () => requestClient.get<UserApps>(secMaUserAppsListPath)

/** Returns the codes of the widgets on the home tab. Each code begins with the app's code: "vote.riskWarning". */
export const listHomeWidgets = () => requestClient.get<{ code: string }[]>(secMaUserAppsComponentListPath)

export const listHomeBanners = () => requestClient.post<HomeBanner[]>(secAppConfigAdvertisesPath, { code: '1000' })

/** Returns the present menus and functions of an app. */
export const fetchUserApp = (appCode: string) => requestClient.get<UserApp>(secMaUserAppsMenuListPath, { appCode })

export const submitTerminalRecord = (record: { systemInfo: string }) =>
  requestClient.post<TerminalRecord>(secDeviceTerminalRecordPath, record)

/** Returns the record of this terminal, which the server finds by `code` or by `deviceId`. */
export const fetchTerminal = (asked: { code?: string; deviceId: string }) =>
  requestClient.post<TerminalRecord | null>(secDeviceTerminalInfoGetPath, asked)
export const changeTerminalSerial = (change: { code: string; serialNum: string }) => requestClient.post(secDeviceTerminalModifyPath, change)

export const listRelatedOrganisations = () => requestClient.post<RelatedOrganisation[] | null>(secMaUserOrgRelatePath)
