import { useReads } from '@/runtime'
import { startLoad } from './startLoad'

/**
 * Loads data ahead of the tap that will need it. The tap gets the data from the returned function, which loads again if the first load
 * has failed. Call in a setup.
 */
export function loadAhead<Loaded>(load: () => Promise<Loaded>): () => Promise<Loaded> {
  const read = useReads()
  const begin = () => read(() => startLoad(load))
  let request = begin()
  return () => request.hurry().catch(() => (request = begin()).hurry())
}
