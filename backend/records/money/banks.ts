/*
 * Lists banks by name and short code; an account card holds such a code as `bankCode`.
 */
import type { Bank } from '@/common/api/ams'

export const banks: Bank[] = [
  { text: '中国工商银行', value: 'ICBC' },
  { text: '中国农业银行', value: 'ABC' },
  { text: '中国银行', value: 'BOC' },
  { text: '中国建设银行', value: 'CCB' },
  { text: '交通银行', value: 'COMM' },
  { text: '招商银行', value: 'CMB' },
  { text: '中国邮政储蓄银行', value: 'PSBC' },
  { text: '杭州银行', value: 'HZCB' },
]
