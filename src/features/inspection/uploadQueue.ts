import dayjs from 'dayjs'
import { shallowRef } from 'vue'
import { isOwnFile } from '@/common/utils/imageTools'
import type { RequestConfig } from '@/common/utils/request'
import { isRefusedLook, outcomeOf } from '@/common/utils/requestFailures'
import { samePerson } from '@/common/utils/session'
import { unsentForOther, uploadToOss } from '@/common/upload/oss/oss'
import { keepScreenOn } from '@/device/screen'
import { agreeToSendAgain, notSent } from '@/mixins/saving/attempts'
import { ask, lookAt, pageStack, withBusy } from '@/runtime'
import { emptyResponse, findSent, outcomeStaysUnknown, type RecordKind } from './askServer'
import type { RowTransaction } from './localStore'
import { type SendingNote, sentRecords } from './localTables'
import { userName } from './team'

interface Photo {
  url: string
}

/** Describes how a record is uploaded. `Entry`: the record as it waits on this phone; `Body`: the request that the server gets. */
export interface Upload<Entry extends { sending?: SendingNote<Body> }, Body> {
  /** Id of the record, unique on this phone. */
  uid: string
  /** Folder for the record's photos on the server. */
  folder: string
  /** Highest number of tries to upload a photo. */
  photoTries: number
  photosOf(entry: Entry): Photo[]
  withPhotos(entry: Entry, photos: Photo[]): Entry
  /** Reads the record as it is now. Undefined: the record no longer waits. */
  read(): Promise<Entry | undefined>
  /**
   * Alters the record; `also` writes further rows in the same transaction. If `alter` returns undefined, the record leaves this phone.
   */
  change(alter: (entry: Entry) => Entry | undefined, also?: (rows: RowTransaction) => void): Promise<Entry | undefined>
  bodyOf(entry: Entry): Body
  /** Creates the note right before the record is sent. Rejects if the user has to look at the record first. */
  note(body: Body): Promise<SendingNote<Body>>
  /** Sends the record, and returns its code on the server. */
  send(body: Body): Promise<string>
  /**
   * Returns the record's code if the server has the record, or undefined if the record is to be sent again. Rejects if the server
   * can't be reached. May also reject if the server refuses the look: the user is then asked whether to send the record again.
   */
  findSent(note: SendingNote<Body>): Promise<string | undefined>
  /** Returns the record as this phone keeps it if the request didn't arrive: usually the record waits as before. */
  notArrived(entry: Entry): Entry | undefined
  /** Returns the record as this phone keeps it if the server has stored the record. Undefined: the record leaves this phone. */
  arrived(entry: Entry, code: string): Entry | undefined
  /** Returns the record as this phone keeps it if the server has stored an earlier version: later changes wait for the next upload. */
  arrivedEarlier(entry: Entry, code: string, body: Body): Entry
}

export interface UploadCount {
  succeeded: number
  failed: number
}

/**
 * Number of the record that is being uploaded, counted from 1. The upload belongs to the app, and goes on after its page is closed.
 */
export const uploadProgress = shallowRef<{ number: number; total: number }>()
export const isUploading = () => uploadProgress.value !== undefined

/** Runs a deletion by the user, but not during an upload. Returns whether the deletion was done. */
export async function whileIdle(work: () => Promise<void>): Promise<boolean> {
  if (isUploading()) return false
  await work()
  return true
}

/**
 * Settings for all requests of an upload, except those that store photos. With these settings a request goes on when the page closes.
 * If a page looks at the server meanwhile, the time limit of this look doesn't end the request.
 */
export const uploadCall: RequestConfig = { outlivesPage: true }

export type StillHere = ReturnType<typeof samePerson>

/** Throws if another user has logged in: a record is sent only under the name of the user who started the save or the upload. */
export function requireSameSender(stillHere: StillHere): void {
  if (!stillHere()) throw { msg: unsentForOther }
}

let isAsking = false
/** Returns whether to upload these records. Asks the user if the server may already have one of them, and no request can tell. */
export async function agreesToUpload<Body extends { images?: unknown[]; handleCode?: string }>(
  records: { content: string; sending?: SendingNote<Body> }[],
  kind: RecordKind<Body>,
): Promise<boolean> {
  const unknown = records.filter(({ sending }) => sending && outcomeStaysUnknown(sending))
  if (!unknown.length) return true
  // A double tap asks once.
  if (isAsking) return false
  isAsking = true
  const page = pageOnTop()
  const doubtful: string[] = []
  async function look() {
    // `findSent` rejects if the server has a record that looks like the sent one, or can't be asked.
    for (const { content, sending } of unknown) await findSent(kind, sending!, '', []).catch(() => doubtful.push(`“${content}”`))
  }
  await withBusy('', () => lookAt(look), { sparesArrow: true })
  const question = `${doubtful.join('、')}上次提交可能已成功，确定再次提交吗？`
  const isAgreed = pageOnTop() === page && (!doubtful.length || (await ask(question)) === 'confirm')
  isAsking = false
  return isAgreed
}

const pageOnTop = () => pageStack().pop()?.fullPath
/** The page on which the running upload was started. */
let begunOn: string | undefined

/**
 * Uploads records one after the other. Records whose upload fails, or is cut off because the app is closed, go on waiting. Returns
 * undefined if another upload is running: then nothing is sent.
 */
export async function uploadAll(records: ((stillHere: StillHere) => Promise<void>)[]): Promise<UploadCount | undefined> {
  if (isUploading()) return undefined
  const count = { succeeded: 0, failed: 0 }
  const stillHere = samePerson()
  begunOn = pageOnTop()
  const letScreenSleep = keepScreenOn()
  try {
    for (const [index, upload] of records.entries()) {
      uploadProgress.value = { number: index + 1, total: records.length }
      try {
        await upload(stillHere)
        count.succeeded++
      } catch (failure) {
        console.error('record not uploaded:', failure)
        count.failed++
      }
    }
  } finally {
    uploadProgress.value = undefined
    letScreenSleep()
  }
  return count
}

/** Returns the server's reply, or undefined if the server refuses the request: a refused look doesn't hold up the upload. */
export const ignoreRefusal = <Told>(look: Promise<Told>): Promise<Told | undefined> =>
  look.catch((failure) => {
    if (!isRefusedLook(failure)) throw failure
    return undefined
  })

/**
 * Works like `ignoreRefusal`, and also returns undefined for an empty reply. Use only for a look before a record is sent: after a
 * lost response, an empty reply leaves the outcome unknown.
 */
export const ignoreRefusalOrNoData = <Told>(look: Promise<Told>): Promise<Told | undefined> =>
  ignoreRefusal(look).catch((failure) => {
    if (failure !== emptyResponse) throw failure
    return undefined
  })

export const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

export const isSameBody = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** Uploads one record. If the app is closed at any step, the next upload goes on from there. */
export async function uploadRecord<Entry extends { sending?: SendingNote<Body> }, Body>(
  upload: Upload<Entry, Body>,
  stillHere: StillHere,
): Promise<void> {
  const waiting = await upload.read()
  if (waiting?.sending) await settleOpen(upload, waiting.sending)
  const note = await prepare(upload, stillHere)
  if (!note) return
  requireSameSender(stillHere)
  try {
    await settle(upload, note, await upload.send(note.body))
  } catch (failure) {
    if (outcomeOf(failure) === 'refused') await upload.change((entry) => ({ ...entry, sending: undefined }))
    throw failure
  }
}

async function settleOpen<Entry extends { sending?: SendingNote<Body> }, Body>(upload: Upload<Entry, Body>, note: SendingNote<Body>) {
  const code = await upload.findSent(note).catch(async (failure) => {
    if (!isRefusedLook(failure)) throw failure
    // On another page the user wouldn't know which record the question means: the record goes on waiting.
    if (pageOnTop() !== begunOn) throw notSent
    await agreeToSendAgain()
    return undefined
  })
  if (code === undefined) await upload.change(upload.notArrived)
  else await settle(upload, note, code)
}

/** Stores the outcome of a request that has arrived. The record and the list of sent codes change in the same transaction. */
const settle = <Entry extends { sending?: SendingNote<Body> }, Body>(
  upload: Upload<Entry, Body>,
  { body }: SendingNote<Body>,
  code: string,
) =>
  upload.change(
    (entry) =>
      isSameBody(upload.bodyOf(entry), body)
        ? upload.arrived(entry, code)
        : upload.arrivedEarlier({ ...entry, sending: undefined }, code, body),
    (rows) => code && rows.put(sentRecords, { code, uid: upload.uid, data: Date.now() }),
  )

/** Uploads the photos, and notes in the record which request will be sent. Undefined: the record no longer waits. */
async function prepare<Entry extends { sending?: SendingNote<Body> }, Body>(
  upload: Upload<Entry, Body>,
  stillHere: StillHere,
): Promise<SendingNote<Body> | undefined> {
  for (let entry = await upload.read(); entry; entry = await upload.read()) {
    if (upload.photosOf(entry).some(({ url }) => isOwnFile(url))) {
      await uploadPhotos(upload, entry, stillHere)
      continue
    }
    const body = upload.bodyOf(entry)
    const note = (await ignoreRefusalOrNoData(upload.note(body))) ?? { body, name: userName() }
    let isNoted = false
    await upload.change((current) => {
      // If the record was changed meanwhile, the loop starts again: there may be new photos.
      isNoted = isSameBody(upload.bodyOf(current), note.body)
      return isNoted ? { ...current, sending: note } : current
    })
    if (isNoted) return note
  }
  return undefined
}

/**
 * Uploads the photos of a record. Each new address is written into the record at once, and a failed photo doesn't hold up the others.
 */
async function uploadPhotos<Entry extends { sending?: SendingNote<Body> }, Body>(
  upload: Upload<Entry, Body>,
  entry: Entry,
  stillHere: StillHere,
): Promise<void> {
  let failure: unknown
  for (const photo of upload.photosOf(entry)) {
    if (!isOwnFile(photo.url)) continue
    try {
      const { url, size, type } = await storePhoto(photo, upload, stillHere)
      const stored = { duration: 0, size: size || 0, isPlay: false, progress: 0, isPause: false, type: type || 0, url }
      await upload.change((current) =>
        upload.withPhotos(
          current,
          upload.photosOf(current).map((other) => (other.url === photo.url ? stored : other)),
        ),
      )
    } catch (reason) {
      failure ??= reason
    }
  }
  if (failure) throw failure
}

async function storePhoto(photo: Photo, { folder, photoTries }: { folder: string; photoTries: number }, stillHere: StillHere) {
  for (let tries = 1; ; tries++) {
    requireSameSender(stillHere)
    try {
      return await uploadToOss(photo, folder, undefined, undefined, 1)
    } catch (failure) {
      if (tries >= photoTries) throw failure
    }
  }
}
