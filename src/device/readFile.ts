import { isKeptFile, keptFileAddress } from './keptFiles'

/** Returns the content of a file of this phone. */
export async function readFile(path: string): Promise<Blob> {
  return (await fetch(isKeptFile(path) ? await keptFileAddress(path) : path)).blob()
}
