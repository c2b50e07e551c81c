// @vitest-environment jsdom
import { expect, test } from 'vitest'
import type { ExpandAmountApply } from '@/common/api/settle'
import { isDeclared } from './declaredCosts'

const receipt = { name: '收据.png', url: '/1.png' }
/**
 * The amount is a text here, while some answers below hold the number 32.5: both must count as the
 * same amount.
 */
const sent = {
  activityCode: 'WJ2002',
  reimburseCategory: 1001,
  amountType: 1,
  happenDate: '2025-03-05',
  amount: '32.50',
  desc: '',
  voucherFiles: [receipt],
}

// The matching answers leave out some of the sent fields, give the category as a text or add `ext`
// to a receipt, and none of this may prevent a match. Each of the last four rows changes a single
// thing that must prevent it.
test.each<[string, Partial<ExpandAmountApply>, boolean]>([
  ['as the centre returns them', { amount: 32.5, reimburseCategory: '1001', voucherFileList: [{ ...receipt, ext: 'png' }] }, true],
  ['as the order returns them', { amount: '32.50', amountType: 1, voucherFiles: [receipt] }, true],
  ['on a list without vouchers', { amount: 32.5, voucherFileList: null }, true],
  ['withdrawn since', { amount: 32.5, voucherFiles: [receipt], checkStatus: 5 }, false],
  ['with another amount', { amount: 23, voucherFiles: [receipt] }, false],
  ['with another date', { amount: 32.5, happenDate: '2025-03-06', voucherFiles: [receipt] }, false],
  ['with another receipt', { amount: 32.5, voucherFiles: [{ ...receipt, url: '/2.png' }] }, false],
])('costs that were sent, %s', (_case, told, isSent) => expect(isDeclared(told as ExpandAmountApply, sent)).toBe(isSent))
