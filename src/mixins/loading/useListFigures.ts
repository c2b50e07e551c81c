import { shallowRef } from 'vue'
import type { ReplyEnvelope } from '@/common/utils/request'
import { useLatest } from '@/runtime'

/**
 * Returns the figures that a server sends beside the rows of a list, such as their sum. Give `load` to `pagesOf`. Only the response to
 * the latest request counts, and a failed request changes nothing. Call `forget` when the list is emptied for other conditions.
 */
export function useListFigures<Figures, Query, Page extends { attach?: Figures | null }>(
  fetchPage: (query: Query) => Promise<ReplyEnvelope<Page | null>>,
) {
  const figures = shallowRef<Page['attach']>()
  const begin = useLatest()

  async function load(query: Query): Promise<ReplyEnvelope<Page | null>> {
    const isLatest = begin()
    const reply = await fetchPage(query)
    if (isLatest()) figures.value = reply.data?.attach
    return reply
  }

  return { figures, load, forget: () => void (figures.value = undefined) }
}
