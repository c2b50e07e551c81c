import type { OwnerChangeAuditForm, OwnerChangeDetail } from '@/common/api/crm'

export const pass = 2
export const reject = 3
export const hangUp = 4

export interface Decision {
  checkStatus: OwnerChangeAuditForm['checkStatus']
  reason: string
  remark: string
  smsAdvice: boolean
  /** Codes of the ticked households, to which the change applies, too. undefined if no other house of the owner is known. */
  custCodes?: string[]
}

/** Returns the data of the audit: the request with the auditor's corrections, and the decision. */
export function auditFormOf(
  change: OwnerChangeDetail,
  { checkStatus, reason, remark, smsAdvice, custCodes }: Decision,
): OwnerChangeAuditForm {
  const passes = checkStatus === pass
  // If a relative or a tenant has applied, the owner fields hold the applicant's data.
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
