import { inShell } from './shell/bridge'
import { randomId } from './randomId'

/** Where the files lie: in the shell's own folder, or in the browser's. */
interface Folder {
  write(name: string, content: Blob): Promise<void>
  /** An address that pictures can show and uploads can read; it lasts as long as the app runs. */
  addressOf(name: string): Promise<string>
  names(): Promise<string[]>
  remove(name: string): Promise<void>
}

const scheme = 'kept:'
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

export const isKeptFile = (address: unknown): boolean => typeof address === 'string' && address.startsWith(scheme)

/**
 * Keeps a file until it is removed, also when the app is closed. Its short address fits into any record;
 * `keptFileAddress` shows it. `ending` without the point. `smallCopy`: a JPEG of a photo, which comes and goes with it.
 */
export async function keepFile(content: Blob, ending: string, smallCopy?: Blob): Promise<string> {
  const name = `${randomId()}.${ending.replace(/\W/g, '') || 'jpg'}`
  ofThisRun.add(name)
  const files = await folder()
  await files.write(name, content)
  if (smallCopy) await files.write(smallName(name), smallCopy)
  return scheme + name
}

/** The address of the small copy; where there is none, `keptFileAddress` rejects. */
export const smallCopyOf = (address: string): string => scheme + smallName(address.slice(scheme.length))

/** Rejects when there is no such file. */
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
  // One that has gone already is as it should be.
  const remove = (name: string) => files.remove(name).catch(() => undefined)
  // The photo goes last: by it the next start finds what is left.
  await Promise.all(
    addresses.map((address) => address.slice(scheme.length)).map((name) => remove(smallName(name)).then(() => remove(name))),
  )
}

/** The addresses of files that earlier runs have left. */
export async function filesOfEarlierRuns(): Promise<string[]> {
  const names = await (await folder()).names()
  return names.filter((name) => !ofThisRun.has(name) && !name.startsWith(smallMark)).map((name) => scheme + name)
}

/** The addresses that a text names. */
export const keptFilesIn = (text: string): string[] => text.match(/kept:[\da-f]{32}\.\w+/g) ?? []
