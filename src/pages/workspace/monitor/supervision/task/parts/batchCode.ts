import type { ReplyEnvelope } from '@/common/utils/request'
import { isRecord, textOf } from '@/features/supervision/storedText'

/**
 * Returns the code of a visit from a response, or an empty text. The response may be `{ data: { batchCode } }`, `{ data: batchCode }`
 * or `{ data: true, batchCode }`.
 */
export function batchCodeOf({ data, batchCode }: ReplyEnvelope<unknown> & { batchCode?: unknown }): string {
  const isCode = ['string', 'number'].includes(typeof data) && data
  return textOf(isRecord(data) ? data.batchCode : isCode ? data : batchCode).trim()
}
