// What app and phone tell each other, whoever plays the phone: the plugins of its shell, or a browser.

/** What signing in and sharing fail with. WeChat's `errCode` is -1002 when it isn't installed, Apple's 1001 when the user cancels. */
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
  /** "click": the notification was tapped; "receive": it came while the app was open. */
  type: string
  data: { payload?: unknown; title?: string; content?: string }
}

/** What can go to a WeChat chat. */
export interface SharedItems {
  image: { imageUrl: string }
  text: { text: string }
  page: { title: string; summary?: string; href: string; imageUrl?: string }
  /** Opens a page of a mini program; `webUrl` serves where there are none. */
  card: { title: string; summary?: string; imageUrl?: string; miniProgram: { id: string; path: string; type: number; webUrl: string } }
}

/** What the platform says once something has been shared: "share:ok". */
export interface ShareAnswer {
  errMsg: string
}

export type WechatShare = { [Kind in keyof SharedItems]: { kind: Kind } & SharedItems[Kind] }[keyof SharedItems]

/** `result` "0" means success, else `message` says why; lists and records come in `data`. */
export interface PluginAnswer {
  result?: string
  message?: string
  data?: unknown
}

/** An HTTP call on its way out. */
export interface SentCall {
  url: string
  method: 'GET' | 'POST' | 'PUT'
  headers?: Record<string, string>
  body?: string | FormData
  timeout?: number
  /** Ends the call; missing on old web views. */
  signal?: AbortSignal
}

/** The forms in which an answer's body is wanted. */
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

/** What stays the same for the whole run. */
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
  /** Android's level, and the one that the app was built for. */
  sdk: number | null
  targetSdk: number | null
  wechatInstalled: boolean
}

export interface SqlStatement {
  sql: string
  /** For the question marks in `sql`, in their order. */
  values?: string[]
}

/** A record of a table. Its columns hold texts. */
export type SqlRow = Record<string, string>

/** This run won't have a database, however often it is asked for. */
export class NoDatabase extends Error {}

/** The phone's SQL database, whoever keeps it. */
export interface SqlEngine {
  query(statement: SqlStatement): Promise<SqlRow[]>
  /** All of them or none; resolves once they are written for good. */
  execute(statements: SqlStatement[]): Promise<void>
  close(): Promise<void>
}

export interface CacheEntry {
  name: string
  isFolder: boolean
}

/** The files that the phone keeps for the app to be quicker next time. */
export interface AppCache {
  list(): Promise<CacheEntry[]>
  /** A folder goes with all that it holds. */
  remove(entry: CacheEntry): Promise<void>
  clear(): Promise<void>
}
