import { useReads } from '@/runtime'

/** In a setup: asks at once for what a later tap will need. One that didn't come is asked for again at the tap. */
export function loadAhead<Loaded>(load: () => Promise<Loaded>): () => Promise<Loaded> {
  const read = useReads()
  let answer = read(load)
  answer.catch(() => undefined)
  return () => answer.catch(() => (answer = read(load)))
}
