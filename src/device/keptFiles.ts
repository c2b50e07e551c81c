import { inShell } from './shell/bridge'
import { randomId } from './randomId'

/** Folder of the kept files, in the storage of the shell or the browser. */
interface Folder {
  write(name: string, content: Blob): Promise<void>
  /** Returns an address that pictures can show and uploads can read. This address is valid until the app ends. */
  addressOf(name: string): Promise<string>
  names(): Promise<string[]>
  remove(name: string): Promise<void>
}

/** Beginning of the address of every kept file. */
export const scheme = 'kept:'
const smallMark = 'small-'
const smallName = (name: string) => `${smallMark}${name.replace(/\.\w+$/, '')}.jpg`
const ofThisRun = new Set<string>()
const known = new Map<string, Promise<string>>()

let opened: Promise<Folder> | undefined

function folder(): Promise<Folder> {
  opened ??= openFolder().catch((failure) => {
    opened = undefined
    throw failure
  })
  return opened
}

const openFolder = async (): Promise<Folder> =>
  inShell ? (await import('./shell/keptFiles')).shellFolder : (await import('./browser/keptFiles')).openBrowserFolder()

/** Returns true for an address that `keepFile` may have returned. An address such as "kept:../…" would lead to other files of the phone. */
export const isKeptFile = (address: unknown): boolean => typeof address === 'string' && /^kept:[\da-f]{32}\.\w+$/.test(address)

/**
 * Keeps a file until it is removed, also after the app is closed. Returns a short address, which fits into any record;
 * `keptFileAddress` converts this address for pictures and uploads. `ending` has no dot. `smallCopy` is a small JPEG of a photo, which
 * is kept and removed together with the photo.
 */
export async function keepFile(content: Blob, ending: string, smallCopy?: Blob): Promise<string> {
  const name = `${randomId()}.${ending.replace(/\W/g, '') || 'jpg'}`
  ofThisRun.add(name)
  const files = await folder()
  await files.write(name, content)
  if (smallCopy) await files.write(smallName(name), smallCopy)
  return scheme + name
}

/** Returns the short address of a photo's small copy. If there is no copy, `keptFileAddress` rejects. */
export const smallCopyOf = (address: string): string => scheme + smallName(address.slice(scheme.length))

/** Returns an address under which a kept file can be shown and read, and remembers this address. Rejects if the file isn't found. */
export function keptFileAddress(address: string): Promise<string> {
  if (!known.has(address)) {
    const found = folder().then((files) => files.addressOf(address.slice(scheme.length)))
    found.catch(() => known.delete(address))
    known.set(address, found)
  }
  return known.get(address)!
}

export async function removeKeptFiles(addresses: string[]): Promise<void> {
  if (!addresses.length) return
  const files = await folder()
  // A file that is already gone needn't be removed.
  const remove = (name: string) => files.remove(name).catch(() => undefined)
  // Removes the small copy before its photo: later runs only look for photos, so a small copy without its photo would stay for ever.
  await Promise.all(
    addresses.map((address) => address.slice(scheme.length)).map((name) => remove(smallName(name)).then(() => remove(name))),
  )
}

/** Returns the addresses of files that earlier runs have left, without those of small copies. */
export async function filesOfEarlierRuns(): Promise<string[]> {
  const names = await (await folder()).names()
  return names.filter((name) => !ofThisRun.has(name) && !name.startsWith(smallMark)).map((name) => scheme + name)
}

/** Returns the addresses of kept files that a text contains. */
export const keptFilesIn = (text: string): string[] => text.match(/kept:[\da-f]{32}\.\w+/g) ?? []
