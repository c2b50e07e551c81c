// Data that the app exchanges with the phone: in a package with the phone's plugins, elsewhere with a browser that simulates a phone.

/** Failure of signing in or sharing. `errCode` is -1002 if WeChat isn't installed, and 1001 if the user cancels at Apple. */
export interface PlatformFailure {
  errCode: number
  errMsg: string
}

export interface WechatAnswer {
  code?: string
}

export interface AppleAnswer {
  user: string
  fullName?: { familyName?: string; giveName?: string; givenName?: string }
  email?: string
  authorizationCode?: string
  identityToken?: string
  realUserStatus?: number
}

export interface PushMessage {
  /** "click": the user has tapped the notification; "receive": the notification arrived while the app was open. */
  type: string
  data: { payload?: unknown; title?: string; content?: string }
}

/** Items that can be sent to a WeChat chat. */
export interface SharedItems {
  image: { imageUrl: string }
  text: { text: string }
  page: { title: string; summary?: string; href: string; imageUrl?: string }
  /** Opens a page of a mini program; `webUrl` is for systems without mini programs. */
  card: { title: string; summary?: string; imageUrl?: string; miniProgram: { id: string; path: string; type: number; webUrl: string } }
}

/** Result of a successful share: "share:ok". */
export interface ShareAnswer {
  errMsg: string
}

export type WechatShare = { [Kind in keyof SharedItems]: { kind: Kind } & SharedItems[Kind] }[keyof SharedItems]

/** Result of a plugin. `result` "0" means success; otherwise `message` tells the reason. Lists and records are in `data`. */
export interface PluginAnswer {
  result?: string
  message?: string
  data?: unknown
}

/** HTTP request that is ready to be sent. */
export interface SentCall {
  url: string
  method: 'GET' | 'POST' | 'PUT'
  headers?: Record<string, string>
  body?: string | FormData
  timeout?: number
  /**
   * Ends the request in a browser. The phone's own HTTP can't end a request. There only loads have a signal, which tells that they may
   * be repeated.
   */
  signal?: AbortSignal
}

/** Forms in which the body of a response can be read. */
export interface Bodies {
  text: string
  blob: Blob
}

export interface CallAnswer<Form extends keyof Bodies> {
  statusCode: number
  body: Bodies[Form]
}

/** 1: all granted, 0: refused, -1: refused for ever. */
export type PermissionAnswer = 1 | 0 | -1

export type PlatformName = 'android' | 'ios' | 'harmonyos'

/** Facts about the phone, read once at the start of the app. */
export interface DeviceFacts {
  platform: PlatformName
  osVersion: string
  brand: string
  model: string
  deviceId: string
  appName: string
  appVersion: string
  appVersionCode: string
  insets: { top: number; right: number; bottom: number; left: number }
  /** Android's API level. `targetSdk` is the level for which the app was built. */
  sdk: number | null
  targetSdk: number | null
  wechatInstalled: boolean
}

export interface SqlStatement {
  sql: string
  /** Values for the question marks in `sql`, in the same order. */
  values?: string[]
}

/** A record of a table. Its columns hold texts. */
export type SqlRow = Record<string, string>

/** Failure after which the app doesn't try to open the database again in this run. */
export class NoDatabase extends Error {}

/** SQL database of the phone or the browser. */
export interface SqlEngine {
  query(statement: SqlStatement): Promise<SqlRow[]>
  /** Executes all statements or none. Resolves when the changes are stored permanently. */
  execute(statements: SqlStatement[]): Promise<void>
  close(): Promise<void>
}

export interface CacheEntry {
  name: string
  isFolder: boolean
}

/** Cached files, which make the app quicker the next time. */
export interface AppCache {
  list(): Promise<CacheEntry[]>
  /** Removes an entry; a folder with its whole content. */
  remove(entry: CacheEntry): Promise<void>
  clear(): Promise<void>
}
