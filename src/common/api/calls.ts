// The work of a telephonist: the owners to call, calls that the server connects, and the numbers from which the telephonist calls.
import { requestClient, type PageOfRows } from '@/common/utils/request'
import type { UserVoteInfo } from './phoneBallot'

type Id = number | string

// --- The list of owners to call; `projectKey` is the code of the vote that they are called for

export const callProgressPath = '/ballot/call/progress/get'
const callScriptPath = '/ballot/call/script/get'
export const callVoterListPath = '/ballot/call/voter/list'

export interface CallVoter {
  voterCode: string
  voterName: string
  /** 1 not joined, 2 joined without a vote, 3 voted, 4 voted and not yet counted. */
  voterStatus: number
  voterStatusText: string
  /** All houses of the owner. */
  totalHouseName: string
}

export interface CallVoterFilter {
  /** Name or phone number. */
  param: string
  /** -1 all, 20 not called yet, 99 called. */
  callStatus: number
  /** Results of earlier visits; null: any. */
  visitResults: number[] | null
}

export interface CallVoterQuery extends CallVoterFilter {
  projectKey: string
  pageNo: number
  pageSize: number
}

export interface CallProgress {
  called: number
  total: number
}
export const getCallProgress = (projectKey: string) => requestClient.get<CallProgress>(callProgressPath, { projectKey })
/** Phrases for the call, as rich text; empty if nothing is set. */
export const getCallScript = (projectKey: string) => requestClient.get<string | null>(callScriptPath, { projectKey, type: 1 })
export const listCallVoters = (body: CallVoterQuery) => requestClient.post<PageOfRows<CallVoter>>(callVoterListPath, body)

// --- One owner

const callVoterInfoPath = '/ballot/call/voter/info/get'
const callVoterVisitListPath = '/ballot/call/voter/visit/list'

export interface CallVoterInfo {
  voterId: Id
  voterName: string
  totalHouseName: string
  /** Id of the meeting in the older vote service. */
  subjectInsId: Id
  communityId: Id
  /** Identity numbers, joined by "/". */
  certCode: string
  houseList: CalledHouse[]
  phoneNumList: CallNumber[]
}

export interface CalledHouse {
  houseId: Id
  houseName: string
  custCode: string
}

export interface CallNumber {
  /** Number as the page shows it. Some digits may be hidden: "138****6027". */
  phoneNum: string
  /** Holds the real number, encoded. */
  ecData: string
}

/** An earlier visit or call, in words. */
export interface CallVisitRecord {
  visitTime: string
  opName: string
  visitType: string
  calledPhone: string
  visitResult: string
  remarks: string
}

export const getCallVoter = (voterCode: string) => requestClient.get<CallVoterInfo>(callVoterInfoPath, { voterCode })
export const listCallVisits = (voterCode: string) => requestClient.get<CallVisitRecord[] | null>(callVoterVisitListPath, { voterCode })

// --- A call and what came of it

const placeCallPath = '/ballot/visit/call/syh'
const saveCallVisitPath = '/vote/party/modifyCallVisitInfo.do'

export interface PlacedCall {
  /** The house that the call is about. */
  addrId: Id
  calledPhone: string
  /** The server rings this number first, then the owner. */
  callerPhone: string
  voterId: Id
}

export interface CallVisitForm {
  visitResult: number
  stepFlag: 3
  addrId: Id
  /** Address to which the papers are mailed. Null unless the result is 319: the owner wants the papers by mail. */
  express: CallExpress | null
  voteCode: string
  /** Kind of fault of the called number. Null unless the result is 310: the number is wrong. */
  errCallDetail: number | null
  remark: string | null
  /** 1: the ballot was taken by phone. */
  voteOnlineFlag: 0 | 1
  userVoteInfos: UserVoteInfo[] | null
}

export interface CallExpress {
  contactName: string | null
  contactPhone: string | null
  contactAddress: string | null
}

export const placeCall = (body: PlacedCall) => requestClient.post(placeCallPath, body)
export const saveCallVisit = (body: CallVisitForm) => requestClient.post(saveCallVisitPath, body)

// --- SMS to an owner

const calledSmsTemplatePath = '/sms/template/called'
const ownerSmsPath = '/advice/notice/message/sms'

export interface CalledSmsTemplate {
  templateId: Id
  /** The text of the message. */
  yunSmsTemp: string
}

export interface OwnerSms {
  templateId: Id
  /** Phone number that gets the message. */
  billId: string
  voterId: Id
  opId: Id
  communityId: Id
}

export const listCalledSmsTemplates = (projectKey: string) =>
  requestClient.post<CalledSmsTemplate[] | null>(calledSmsTemplatePath, { bindKey: projectKey, bindType: 1 })
export const sendOwnerSms = (body: OwnerSms) => requestClient.post(ownerSmsPath, body)

// --- Owner data that are wrong

const calledOwnerChangePath = '/crm/dm/cs/owner/change'

export interface CalledOwnerChange {
  /** Every household that the change is asked for. */
  custCodes: string[]
  addrId: Id
  phoneNums: string[]
  certCodes: string[]
  checkReason: string | null
  ownerNames: string[]
}

export const requestCalledOwnerChange = (body: CalledOwnerChange) => requestClient.post(calledOwnerChangePath, body)

// --- Numbers from which the operator calls

const callerGetPath = '/cs/oper/caller/get'
export const callerDeletePath = '/cs/oper/caller/del'
export const callerSmsSendPath = '/cs/oper/sms/send'
export const callerAddPath = '/cs/oper/caller/add'

export const getOperatorCallers = () => requestClient.get<string[] | null>(callerGetPath)
export const deleteOperatorCaller = (phoneNum: string) => requestClient.post(callerDeletePath, { phoneNums: [phoneNum] })
/** Sends a code to the number by SMS. Returns the id of the SMS, which `addOperatorCaller` needs as `smsId`. */
export const sendCallerCode = (phone: string) => requestClient.post<string>(callerSmsSendPath, { phone })
export const addOperatorCaller = (body: { phoneNum: string; smsCode: string; smsId: string }) => requestClient.post(callerAddPath, body)
