import dayjs from 'dayjs'
import type { SettleLogEntry } from '@/common/api/partnerSettle'

/** When something was settled. Older entries know only a date, whose seconds count for nothing. */
export const settleTimeOf = ({ createTime, settleDate }: SettleLogEntry) =>
  createTime || (settleDate ? dayjs(settleDate).format('YYYY-MM-DD HH:mm:00') : '--')
