import { useLatest, useReads } from '@/runtime'

/**
 * What a page asks for on the side: without an answer everything stays as it is, and only the answer to the last
 * question counts. Where the user is to see whether it came, take `useFreshData` or `useRecord`.
 */
export function useQuietLoad<Loaded, Question extends unknown[]>(
  ask: (...question: Question) => Promise<{ data: Loaded }>,
  take: (loaded: Loaded) => void,
) {
  const begin = useLatest()
  const read = useReads()

  return async (...question: Question): Promise<void> => {
    const stands = begin()
    const reply = await read(() => ask(...question)).catch(() => undefined)
    if (reply && stands()) take(reply.data)
  }
}
