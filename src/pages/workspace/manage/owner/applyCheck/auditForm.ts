import type { OwnerChangeAuditForm, OwnerChangeDetail } from '@/common/api/crm'

export const pass = 2
export const reject = 3
export const hangUp = 4

export interface Decision {
  checkStatus: OwnerChangeAuditForm['checkStatus']
  reason: string
  remark: string
  smsAdvice: boolean
  /** Households that the change is to reach; undefined where the owner has only one. */
  custCodes?: string[]
}

/** What the audit sends: the request with the auditor's corrections, and the decision. */
export function auditFormOf(
  change: OwnerChangeDetail,
  { checkStatus, reason, remark, smsAdvice, custCodes }: Decision,
): OwnerChangeAuditForm {
  const passes = checkStatus === pass
  // A relative or tenant stands in the request; the form names who applied.
  const aboutOwner = change.identityType === 1
  return {
    id: change.id,
    checkStatus,
    checkMsg: passes ? '' : reason,
    remark: passes ? '' : remark,
    sendSmsFlag: smsAdvice && checkStatus !== hangUp ? 1 : 0,
    ownerName: (!aboutOwner && change.applicantName) || change.totalName,
    ownerPhone: (!aboutOwner && change.applyPhoneNum) || change.totalPhone,
    ownerCertCode: (!aboutOwner && change.applyCertCode) || change.totalCertCode,
    buildArea: change.buildArea,
    ...(passes && custCodes ? { custCodes } : {}),
  }
}
