/*
 * Checks how an owner's change request and the decision on it are combined into the form that is
 * sent. `request` and `decision` supply complete defaults, so each case names only what differs.
 * One table covers whose data fills the owner fields, the other what each decision sends along.
 */
import { expect, test } from 'vitest'
import type { OwnerChangeDetail } from '@/common/api/crm'
import { auditFormOf, type Decision } from './auditForm'

/**
 * Owner and applicant have different names, phones and certificate codes, so the result shows
 * whose data was taken.
 */
const request = (given: Partial<OwnerChangeDetail>) =>
  ({
    id: 7,
    identityType: 1,
    totalName: '李秀英',
    totalPhone: '13800000011',
    totalCertCode: 'C11',
    applicantName: '王建国',
    applyPhoneNum: '13800000022',
    applyCertCode: 'C22',
    buildArea: 88,
    ...given,
  }) as OwnerChangeDetail
const decision = (given: Partial<Decision>): Decision => ({
  checkStatus: 2,
  reason: '材料不清晰',
  remark: '补拍',
  smsAdvice: true,
  ...given,
})

const owner = { ownerName: '李秀英', ownerPhone: '13800000011', ownerCertCode: 'C11' }
const applicant = { ownerName: '王建国', ownerPhone: '13800000022', ownerCertCode: 'C22' }

// A relative's request puts the applicant in the owner fields. If the applicant's fields are
// empty, the present owner's data is used.
test.each([
  ['an owner', {}, owner],
  ['a relative', { identityType: 2 }, applicant],
  ['a tenant whose applicant is unknown', { identityType: 3, applicantName: '', applyPhoneNum: '', applyCertCode: undefined }, owner],
])('the owner fields of the form for %s', (_, given, named) => {
  expect(auditFormOf(request(given), decision({}))).toMatchObject({ id: 7, buildArea: 88, ...named })
})

// Status 2 passes, 3 rejects and 4 hangs up. The default decision has a reason, a remark and a
// ticked SMS, so the cases show what is cleared. An empty `custCodes` stays an empty list and
// doesn't become undefined.
test.each([
  ['a pass has no reason, and the houses that were ticked', { custCodes: [] }, { checkMsg: '', remark: '', sendSmsFlag: 1, custCodes: [] }],
  ['a pass for a single house', {}, { checkMsg: '', remark: '', sendSmsFlag: 1, custCodes: undefined }],
  [
    'a rejection reaches no other house',
    { checkStatus: 3, smsAdvice: false, custCodes: ['H1'] },
    { checkMsg: '材料不清晰', remark: '补拍', sendSmsFlag: 0, custCodes: undefined },
  ],
  [
    'a hang-up sends no SMS, whatever is ticked',
    { checkStatus: 4 },
    { checkMsg: '材料不清晰', remark: '补拍', sendSmsFlag: 0, custCodes: undefined },
  ],
] as const)('%s', (_, given, sent) => {
  const { checkMsg, remark, sendSmsFlag, custCodes } = auditFormOf(request({}), decision(given as Partial<Decision>))
  expect({ checkMsg, remark, sendSmsFlag, custCodes }).toEqual(sent)
})
