import { useReads } from '@/runtime'

/** Loads data at once that a later tap will need. Call in a setup. If the load has failed, the tap loads again. */
export function loadAhead<Loaded>(load: () => Promise<Loaded>): () => Promise<Loaded> {
  const read = useReads()
  let answer = read(load)
  answer.catch(() => undefined)
  return () => answer.catch(() => (answer = read(load)))
}
