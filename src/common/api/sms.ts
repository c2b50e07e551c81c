// SMS codes that prove a phone number, and the signatures that messages are sent under.
import type { SmsProof } from './account'
import { requestClient, type PageOfRows } from '@/common/utils/request'

// --- Codes

export const smsSystemCaptchaPath = '/advice/message/sms/system/captcha'
export const userMessageSmsPath = '/advice/sys/user/message/sms'
export const smsCheckPath = '/advice/sms/check'

export interface SentSmsCode {
  success: boolean
  /** Id of the message; goes back as `checkCode` beside the digits that the user types. */
  adviceCode: string
}

/** Sends a code by SMS. `checkToken` comes from a passed captcha, and is valid for one SMS. */
export const sendSmsCaptcha = (body: { phone: string; checkToken: string }) => requestClient.post<SentSmsCode>(smsSystemCaptchaPath, body)

/** Sends a code to the user's own number. Returns the `checkCode`. */
export const sendOwnSmsCode = () => requestClient.post<string>(userMessageSmsPath)
export const isSmsCode = (typed: SmsProof) => requestClient.post<boolean>(smsCheckPath, typed)

// --- Signatures

export const smsSignManageListPath = '/sms/sign/manage/list'
export const smsSignQuickCheckPath = '/sms/sign/check/quick'

export interface SmsSignature {
  signId: number | string
  signName: string
  /** 1 not audited yet, 2 passed, 3 rejected. */
  checkStatus: number
  agentName?: string
  communityName?: string
  /** The telecom carrier has checked it. */
  operatorCheck: boolean
  /** Text that tells whether this is the default signature. */
  isDealultStr?: string
  remarks?: string
  checkDesc?: string
  creDate?: string
}

interface SmsSignatureQuery {
  /** Part of the name of a community or an organisation. */
  communityName: string
  /** -1: all. */
  checkStatus: number
  page: number
  rows: number
}

export const listSmsSignatures = (query: SmsSignatureQuery) =>
  requestClient.get<{ rows: SmsSignature[]; total: number }>(smsSignManageListPath, query)
export const auditSmsSignature = (body: { signId: number | string; checkStatus: 2 | 3; checkDesc: string }) =>
  requestClient.post(smsSignQuickCheckPath, body)

// --- Templates of messages to owners

export const smsTemplateListPath = '/sms/template/list'

export interface SmsTemplate {
  templateId: number | string
  /** The text of the message. */
  yumSmsTemp: string
  /** 2: passed its audit. */
  checkStatus: number
}

/** Returns the templates that have passed their audit, for one community. */
export const listSmsTemplates = (communityId: number | string) =>
  requestClient.post<PageOfRows<SmsTemplate>>(smsTemplateListPath, {
    operType: 3,
    checkStatus: 2,
    pageNo: 1,
    pageSize: 999,
    communityIds: [communityId],
  })
