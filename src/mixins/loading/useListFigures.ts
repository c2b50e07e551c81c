import { shallowRef } from 'vue'
import type { ReplyEnvelope } from '@/common/utils/request'
import { useLatest } from '@/runtime'

/**
 * What a server tells beside the rows of a list, such as their sum. Give `ask` to `pagesOf`: only the answer to the last
 * question counts, and a failed one changes nothing. Where the list is emptied for another question, `forget` them first.
 */
export function useListFigures<Figures, Query, Page extends { attach?: Figures | null }>(
  call: (query: Query) => Promise<ReplyEnvelope<Page | null>>,
) {
  const figures = shallowRef<Page['attach']>()
  const begin = useLatest()

  async function load(query: Query): Promise<ReplyEnvelope<Page | null>> {
    const isLatest = begin()
    const reply = await call(query)
    if (isLatest()) figures.value = reply.data?.attach
    return reply
  }

  return { figures, ask: load, forget: () => void (figures.value = undefined) }
}
