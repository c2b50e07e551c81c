import { useReads } from '@/runtime'

/**
 * Loads data ahead of the tap that will need it. The tap gets the data from the returned function, which loads again if the first load
 * has failed. Call in a setup.
 */
export function loadAhead<Loaded>(load: () => Promise<Loaded>): () => Promise<Loaded> {
  const read = useReads()
  let answer = read(load)
  answer.catch(() => undefined)
  return () => answer.catch(() => (answer = read(load)))
}
