import { existsSync, mkdirSync, mkdtempSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { basename, dirname, join } from 'node:path'
import { Refusal } from './refusal'

const packageFolder = '/data/user/0/app.corvane.mobile'
/**
 * DATA and LIBRARY_NO_CLOUD are the same folder, so a file written through one is found through
 * the other. EXTERNAL lies below EXTERNAL_STORAGE and therefore counts as shared in `isShared`.
 */
const folders: Record<string, string> = {
  DATA: `${packageFolder}/files`,
  LIBRARY_NO_CLOUD: `${packageFolder}/files`,
  CACHE: `${packageFolder}/cache`,
  DOCUMENTS: '/storage/emulated/0/Documents',
  EXTERNAL: '/storage/emulated/0/Android/data/app.corvane.mobile/files',
  EXTERNAL_STORAGE: '/storage/emulated/0',
}
export const photosOfCamera = `${folders.EXTERNAL}/Pictures`
export const albums = '/storage/emulated/0/Android/media/app.corvane.mobile'

export interface FileOptions {
  path: string
  directory?: string
  data?: string
  encoding?: string
  recursive?: boolean
}

/**
 * The phone's files, in a folder of this machine, with the plugin Filesystem as FilesystemPlugin.kt and FilesystemErrors.kt implement
 * it.
 */
export class PhoneFiles {
  private readonly disk = mkdtempSync(join(tmpdir(), 'phone-'))
  private photos = 0

  constructor() {
    // `recursive` creates missing parents and also accepts a folder that exists already, which
    // happens here because two names share one folder.
    for (const folder of [...Object.values(folders), photosOfCamera, albums]) mkdirSync(join(this.disk, folder), { recursive: true })
  }

  /** Returns the path on this machine for a file of the phone. */
  place(path: string, directory?: string): string {
    const plain = path.startsWith('file://') ? decodeURIComponent(path.slice(7)) : path
    // Without a directory the path counts from the phone's root, which is why full paths such as
    // those from `addPhoto` work here unchanged.
    return join(this.disk, directory ? folders[directory] : '', plain)
  }

  /** Returns true for files outside the package's own folder. */
  isShared = (path: string, directory?: string) => this.place(path, directory).startsWith(join(this.disk, folders.EXTERNAL_STORAGE))

  names(path: string, directory?: string): string[] {
    const folder = this.place(path, directory)
    return existsSync(folder) ? readdirSync(folder) : []
  }

  /** Adds a photo as the system's camera or album does, and returns its path. */
  addPhoto(folder = folders.CACHE): string {
    // The counter is shared by all folders, so a camera photo and an album photo never have the
    // same name.
    const path = `${folder}/JPEG_${++this.photos}.jpg`
    // Android creates a missing folder, too (`getExternalFilesDir`).
    mkdirSync(this.place(folder), { recursive: true })
    const picture = readFileSync(join(import.meta.dirname, '../../public/static/images/photos/zzzs.jpeg'))
    // Bytes after the end of a JPEG don't show, but make each photo different.
    writeFileSync(this.place(path), Buffer.concat([picture, Buffer.from(String(this.photos))]))
    // This is the phone's path; to read the file on this machine, pass it through `place`.
    return path
  }

  remove = () => rmSync(this.disk, { recursive: true, force: true })

  /**
   * Cuts off the temporary folder, so that the address begins with the phone's root and `place`
   * can map it back.
   */
  private uriOf = (file: string) => `file://${encodeURI(file.slice(this.disk.length))}`

  private describe = (file: string) => {
    const { size, mtimeMs } = statSync(file)
    return {
      name: basename(file),
      type: statSync(file).isDirectory() ? 'directory' : 'file',
      size,
      mtime: Math.round(mtimeMs),
      uri: this.uriOf(file),
    }
  }

  /**
   * The order of the branches matters: `getUri`, `writeFile` and `mkdir` come before the check for
   * existence because they have to work for a path where nothing exists yet. Everything below that
   * check can rely on the file being there.
   */
  call(method: string, { path, directory, data = '', encoding, recursive = false }: FileOptions): unknown {
    if (typeof path !== 'string') throw new Refusal(`The '${method}' input parameters aren't valid.`, 'OS-PLUG-FILE-0005')
    const file = this.place(path, directory)
    if (method === 'getUri') return { uri: this.uriOf(file) }
    if (method === 'writeFile') {
      if (!existsSync(dirname(file))) {
        if (!recursive)
          throw new Refusal(
            'Missing parent directory – possibly recursive=false was passed or parent directory creation failed.',
            'OS-PLUG-FILE-0011',
          )
        mkdirSync(dirname(file), { recursive })
      }
      // With any encoding the data is written as text; without one it is decoded as base64, so
      // `aGk=` writes the two bytes of `hi`. `readFile` makes the same distinction, so both calls
      // need to agree on it.
      writeFileSync(file, encoding ? data : Buffer.from(data, 'base64'))
      return { uri: this.uriOf(file) }
    }
    if (method === 'mkdir') {
      if (existsSync(file)) throw new Refusal(`Directory at '${path}' already exists, cannot be overwritten.`, 'OS-PLUG-FILE-0010')
      return void mkdirSync(file, { recursive })
    }
    if (!existsSync(file)) throw new Refusal(`'${method}' failed because file at '${path}' does not exist.`, 'OS-PLUG-FILE-0008')
    if (method === 'stat') return this.describe(file)
    if (method === 'readFile') return { data: readFileSync(file, encoding ? 'utf8' : 'base64') }
    if (method === 'readdir') return { files: readdirSync(file).map((name) => this.describe(join(file, name))) }
    if (method === 'rmdir' && readdirSync(file).length && !recursive) {
      throw new Refusal('Cannot delete directory with children; received recursive=false but directory has contents.', 'OS-PLUG-FILE-0012')
    }
    // `rmSync` refuses folders unless `recursive` is set. A folder with contents gets here through
    // `rmdir` only if the caller asked for that, because of the check above.
    if (method === 'rmdir' || method === 'deleteFile') return void rmSync(file, { recursive: true })
    throw new Refusal(`Filesystem.${method} is not played`)
  }
}
