import type { submitSupervisionForm } from '@/common/api/supervision'

type Reply = Awaited<ReturnType<typeof submitSupervisionForm>> & { batchCode?: string | number | null }

/** The code of a visit lies in the answer's data, is the data, or stands beside it; an empty text where there is none. */
export function batchCodeOf(reply: Reply): string {
  const code = typeof reply.data === 'object' ? reply.data?.batchCode : reply.data
  return String((reply.data ? code : reply.batchCode) ?? '').trim()
}
