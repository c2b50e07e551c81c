import type { ReplyEnvelope } from '@/common/utils/request'
import { isRecord, textOf } from '@/features/supervision/storedText'

/**
 * Returns the code of a visit, or an empty text. The code is inside the response's data, is the data itself, or stands beside it, for
 * instance if the data is `true`.
 */
export function batchCodeOf({ data, batchCode }: ReplyEnvelope<unknown> & { batchCode?: unknown }): string {
  const isCode = ['string', 'number'].includes(typeof data) && data
  return textOf(isRecord(data) ? data.batchCode : isCode ? data : batchCode).trim()
}
