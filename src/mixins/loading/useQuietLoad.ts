import { useLatest, useReads } from '@/runtime'

/**
 * What a page asks for on the side: without an answer everything stays as it is, and only the answer to the last
 * question counts. Where the user is to see whether it came, take `useFreshData` or `useRecord`.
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
