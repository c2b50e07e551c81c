import { isKeptFile, keptFileAddress } from './keptFiles'

/** What lies under an address of this phone. */
export async function readFile(path: string): Promise<Blob> {
  return (await fetch(isKeptFile(path) ? await keptFileAddress(path) : path)).blob()
}
