import type { submitSupervisionForm } from '@/common/api/supervision'

type Reply = Awaited<ReturnType<typeof submitSupervisionForm>> & { batchCode?: string | number | null }

/** Returns the code of a visit, or an empty text. The code is inside the response's data, is the data itself, or stands beside it. */
export function batchCodeOf(reply: Reply): string {
  const code = typeof reply.data === 'object' ? reply.data?.batchCode : reply.data
  return String((reply.data ? code : reply.batchCode) ?? '').trim()
}
