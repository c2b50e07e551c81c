import { useLatest, useReads } from '@/runtime'

/**
 * Returns a function that loads an extra of a page, without an overlay. After a failed load the page keeps its old data. Only the
 * response to the latest request counts. If the user has to see whether the data has arrived, take `useFreshData` or `useRecord`.
 */
export function useQuietLoad<Loaded, Question extends unknown[]>(
  fetchData: (...question: Question) => Promise<{ data: Loaded }>,
  take: (loaded: Loaded) => void,
) {
  const begin = useLatest()
  const read = useReads()

  return async (...question: Question): Promise<void> => {
    const isLatest = begin()
    const reply = await read(() => fetchData(...question)).catch(() => undefined)
    if (reply && isLatest()) take(reply.data)
  }
}
