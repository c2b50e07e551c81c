import dayjs from 'dayjs'
import type { SettleLogEntry } from '@/common/api/partnerSettle'

/** Returns the time of a settlement. Older entries have only `settleDate`, whose seconds mean nothing. */
export const settleTimeOf = ({ createTime, settleDate }: SettleLogEntry) =>
  createTime || (settleDate ? dayjs(settleDate).format('YYYY-MM-DD HH:mm:00') : '--')
