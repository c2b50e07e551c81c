// Messages to the user, batch SMS that the user has to confirm, and appointments for return visits.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import { setBadge } from '@/device/push'
import { setStorage } from '@/runtime'

// --- Messages

export const adviceEventUserListPath = '/advice/event/user/list'
export const adviceEventUserNoreadCountPath = '/advice/event/user/noread/count'
export const adviceEventUserNoreadGroupCountPath = '/advice/event/user/noread/group/count'
export const adviceEventUserAllReadPath = '/advice/event/user/all/read'
export const adviceEventReadPath = '/advice/event/read'
export const adviceEventMessageDetailPath = '/advice/event/message/detail'

/** A link to a page, as push messages and the entries of the message centre carry it. */
export interface PushPayload {
  /** Path of the page, with a leading "/". */
  url?: string
  /** The link opens a page only if this is "navigateTo". */
  urlType?: string
  /** "key:value|key:value" */
  urlParams?: string
}

export interface MessageEvent {
  targetEventId: number | string
  title: string
  content: string
  executeTime: string
  /** 0 while unread. */
  isRead: number
  uniPushData?: PushPayload | null
}

export interface MessageDetail {
  title: string
  sendTime: string
  content: string
}

interface MessageQuery {
  filterGroup: true
  /** Empty: all groups. */
  groupCode: string
  pageNo: number
  pageSize: number
}

export const listUserEvents = (query: MessageQuery) => requestClient.get<PageOfRows<MessageEvent>>(adviceEventUserListPath, query)
export const markEventRead = (eventId: number | string) => requestClient.post(adviceEventReadPath, { eventId })
export const markAllEventsRead = () => requestClient.post(adviceEventUserAllReadPath)
export const countUnreadByGroup = () => requestClient.get<{ groupCode: string; num: number }[]>(adviceEventUserNoreadGroupCountPath)
export const fetchMessageDetail = (adviceCode: string) =>
  requestClient.get<MessageDetail | null>(adviceEventMessageDetailPath, { adviceCode })

/** Loads the number of unread messages, stores it for the home tab and shows it on the app's icon. */
export async function refreshUnreadBadge(): Promise<void> {
  const reply = await requestClient.get<number>(adviceEventUserNoreadCountPath).catch(() => null)
  if (!reply) return
  const count = typeof reply.data === 'number' && reply.data > 0 ? reply.data : 0
  setStorage('noReadCount', count)
  setBadge(count)
}

// --- Batch SMS

export const adviceCheckMessageDetailPath = '/advice/check/message/detail'
export const adviceCheckMessageSmsPath = '/advice/check/message/sms'

export interface BatchSms {
  adviceTitle: string
  /** 1 waits to be sent, 2 being sent, 3 sent, 4 failed, 5 cancelled, 6 waits for a confirmation. */
  status: number
  /** Community that the author of the message chose. `realCommunityName` is the community that gets the message. */
  sendCommunityName: string
  realCommunityName: string
  /** How many SMS the text takes for each phone number. A long text takes several. */
  smsNum: number
  syncTypeName: string
  createTime: string
  /** 0 at once, 1 at `delaySendTime`. */
  delayType: number
  delaySendTime?: string
  smsContent: string
}

export const fetchBatchSms = (adviceCode: string) => requestClient.get<BatchSms>(adviceCheckMessageDetailPath, { adviceCode })
export const decideBatchSms = (body: { adviceCode: string; isReconfirmPass: boolean }) =>
  requestClient.post(adviceCheckMessageSmsPath, body)

// --- Appointments for return visits

export const adviceAppointHomeCardListPath = '/advice/appoint/home/card/list'
export const adviceAppointPagePath = '/advice/appoint/page'
export const adviceAppointDealResultPath = '/advice/appoint/deal/result'
export const adviceAppointCodeListPath = '/advice/appoint/code/list'
export const adviceAppointUserAddPath = '/advice/appoint/user/add'

export interface VisitAppointment {
  code: string
  appointName: string
  appointPlace: string
  /** Kind of visit in words, such as "上门回访" (at the door). */
  typeMsg: string
  sourceMsg: string
  appointDate: string
  appointTime: string
  content: string
  /** Names of the people in charge, joined by "、". */
  targetName: string
  createUserName: string
  createDate: string
  /** 1 waits, 2 on hold, 3 done, 4 closed. */
  status: number
  statusMsg: string
  overdue: boolean
  doneUserName?: string
  doneDate?: string
  resultMsg?: string
  activityTitle: string
}

/** Appointments for visits to the same person in the same activity. */
export interface VisitAppointmentGroup {
  activityTitle: string
  recordList: VisitAppointment[]
}

export interface AppointmentQuery {
  search: string
  status: number
  /** 1 the user's own, 2 all. */
  targetType: 1 | 2
  /** Left out: all activities. */
  activeCode?: string
  pageNo: number
  pageSize: number
}

export interface AppointmentResult {
  code: string
  /** 2 on hold, 3 done, 4 closed. */
  status: number
  /** May be empty. */
  resultMsg: string
}

export interface NewAppointment {
  /** The owners' meeting. */
  activityCode: string
  /** The code of the elector to visit. */
  appointCode: string
  /** 1 by phone, 2 at the door. */
  type: number
  /** 1: an owners' meeting. */
  activityType: 1
  appointDate: string
  content: string
  /** 5: added by hand. */
  source: 5
}

export const listHomeAppointments = (size: number) =>
  requestClient.get<PageOfRows<VisitAppointment>>(adviceAppointHomeCardListPath, { size })
export const listAppointments = (query: AppointmentQuery) =>
  requestClient.post<PageOfRows<VisitAppointmentGroup>>(adviceAppointPagePath, query)
export const listElectorAppointments = (electorCode: string) =>
  requestClient.get<VisitAppointment[] | null>(adviceAppointCodeListPath, { appointCode: electorCode })
export const submitAppointResult = (result: AppointmentResult) => requestClient.post(adviceAppointDealResultPath, result)
export const addAppointment = (appointment: NewAppointment) => requestClient.post(adviceAppointUserAddPath, appointment)
