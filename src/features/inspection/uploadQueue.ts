import dayjs from 'dayjs'
import { shallowRef } from 'vue'
import { isRemoteUrl } from '@/common/utils/imageTools'
import type { RequestConfig } from '@/common/utils/request'
import { isRefusedLook, outcomeOf } from '@/common/utils/requestFailures'
import { samePerson } from '@/common/utils/session'
import { unsentForOther, uploadToOss } from '@/common/upload/oss/oss'
import { agreeToSendAgain, notSent } from '@/mixins/saving/attempts'
import { ask, pageStack } from '@/runtime'
import { nobodyKnows, toldNothing } from './askServer'
import type { RowTransaction } from './localStore'
import { type SendingNote, sentRecords } from './localTables'
import { userName } from './team'

interface Photo {
  url: string
}

/** How records of one kind are uploaded. `Entry` is one as it waits on this phone, `Body` what the server gets. */
export interface Upload<Entry extends { sending?: SendingNote<Body> }, Body> {
  /** Tells the record from all others of this phone. */
  uid: string
  /** Of its photos. */
  folder: string
  /** How often a photo is tried. */
  photoAttempts: number
  photosOf(entry: Entry): Photo[]
  withPhotos(entry: Entry, photos: Photo[]): Entry
  /** As it is now; undefined when it no longer waits. */
  read(): Promise<Entry | undefined>
  /** Alters it in one transaction, with what else belongs to that. Without an answer of `alter` it leaves this phone. */
  change(alter: (entry: Entry) => Entry | undefined, also?: (rows: RowTransaction) => void): Promise<Entry | undefined>
  bodyOf(entry: Entry): Body
  /** Right before it is sent. Rejects where somebody has to look at it first. */
  note(body: Body): Promise<SendingNote<Body>>
  /** Gives the code under which the server has it. */
  send(body: Body): Promise<string>
  /** The code, if the server has it. Rejects where it can't be asked; where it refuses to tell, the user decides. */
  findSent(note: SendingNote<Body>): Promise<string | undefined>
  /** The server doesn't have it: it waits as before. */
  notArrived(entry: Entry): Entry | undefined
  /** The server has it. */
  arrived(entry: Entry, code: string): Entry | undefined
  /** The server has it as it was: what was changed since waits. */
  arrivedEarlier(entry: Entry, code: string, body: Body): Entry
}

export interface UploadCount {
  succeeded: number
  failed: number
}

/** The record that is on its way, counted from 1. It belongs to the app: an upload goes on when its page is left. */
export const uploadProgress = shallowRef<{ number: number; total: number }>()
export const isUploading = () => uploadProgress.value !== undefined

/** For what a user takes away: nothing happens while records are on their way. Tells whether it was done. */
export async function whileIdle(work: () => Promise<void>): Promise<boolean> {
  if (isUploading()) return false
  await work()
  return true
}

/** Of all calls of an upload: it goes on beside what the user does, and what fails there is no matter of that. */
export const uploadCall: RequestConfig = { changes: true }

export type StillHere = ReturnType<typeof samePerson>

/** What one person has begun isn't sent under the name of the next one: there it waits. */
export function needSender(stillHere: StillHere): void {
  if (!stillHere()) throw { msg: unsentForOther }
}

let isAsking = false
/** Asks the user before records are uploaded that may have reached the server from their form, if the server can't tell. */
export async function agreesToUpload(
  records: { content: string; sending?: SendingNote<{ images?: unknown[]; handleCode?: string }> }[],
): Promise<boolean> {
  const unknown = records.filter(({ sending }) => sending && nobodyKnows(sending)).map(({ content }) => `“${content}”`)
  if (!unknown.length) return true
  // A double tap asks once.
  if (isAsking) return false
  isAsking = true
  const answer = await ask(`${unknown.join('、')}上次提交可能已成功，确定再次提交吗？`)
  isAsking = false
  return answer === 'confirm'
}

const pageOnTop = () => pageStack().pop()?.fullPath
/** The page that the records on their way were sent from. */
let begunOn: string | undefined

/**
 * Sends records one after the other. One that fails keeps waiting, and so does one that the app was closed over.
 * Undefined: others are on their way, and nothing was started.
 */
export async function uploadAll(records: ((stillHere: StillHere) => Promise<void>)[]): Promise<UploadCount | undefined> {
  if (isUploading()) return undefined
  const count = { succeeded: 0, failed: 0 }
  const stillHere = samePerson()
  begunOn = pageOnTop()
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
  }
  return count
}

/** What the server refuses to tell holds nothing back: it counts as nothing. */
export const ignoreRefusal = <Told>(look: Promise<Told>): Promise<Told | undefined> =>
  look.catch((failure) => {
    if (!isRefusedLook(failure)) throw failure
    return undefined
  })

/** The same for a look before a record is sent, where an empty reply tells nothing either. After a lost answer it isn't known yet. */
export const ignoreRefusalOrNoData = <Told>(look: Promise<Told>): Promise<Told | undefined> =>
  ignoreRefusal(look).catch((failure) => {
    if (failure !== toldNothing) throw failure
    return undefined
  })

export const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss')

export const isSameBody = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/** Uploads one record. Killed at any step, the next run goes on where this one stood. */
export async function uploadRecord<Entry extends { sending?: SendingNote<Body> }, Body>(
  upload: Upload<Entry, Body>,
  stillHere: StillHere,
): Promise<void> {
  const waiting = await upload.read()
  if (waiting?.sending) await settleOpen(upload, waiting.sending)
  const note = await prepare(upload, stillHere)
  if (!note) return
  needSender(stillHere)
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
    // Over another page nobody would know what is meant: the record waits.
    if (pageOnTop() !== begunOn) throw notSent
    await agreeToSendAgain()
    return undefined
  })
  if (code === undefined) await upload.change(upload.notArrived)
  else await settle(upload, note, code)
}

/** In one step the record leaves, and its code is known as taken. */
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

/** Uploads the photos and notes what is about to be sent. Undefined: the record no longer waits. */
async function prepare<Entry extends { sending?: SendingNote<Body> }, Body>(
  upload: Upload<Entry, Body>,
  stillHere: StillHere,
): Promise<SendingNote<Body> | undefined> {
  for (let entry = await upload.read(); entry; entry = await upload.read()) {
    if (upload.photosOf(entry).some(({ url }) => !isRemoteUrl(url))) {
      await uploadPhotos(upload, entry, stillHere)
      continue
    }
    const body = upload.bodyOf(entry)
    const note = (await ignoreRefusalOrNoData(upload.note(body))) ?? { body, name: userName() }
    let isNoted = false
    await upload.change((current) => {
      // Changed meanwhile, it may have further photos.
      isNoted = isSameBody(upload.bodyOf(current), note.body)
      return isNoted ? { ...current, sending: note } : current
    })
    if (isNoted) return note
  }
  return undefined
}

/** Each address is written into the record at once. One photo that fails doesn't keep the others back. */
async function uploadPhotos<Entry extends { sending?: SendingNote<Body> }, Body>(
  upload: Upload<Entry, Body>,
  entry: Entry,
  stillHere: StillHere,
): Promise<void> {
  let failure: unknown
  for (const photo of upload.photosOf(entry)) {
    if (isRemoteUrl(photo.url)) continue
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

async function storePhoto(photo: Photo, { folder, photoAttempts }: { folder: string; photoAttempts: number }, stillHere: StillHere) {
  for (let attempt = 1; ; attempt++) {
    needSender(stillHere)
    try {
      return await uploadToOss(photo, folder, undefined, undefined, 1)
    } catch (failure) {
      if (attempt >= photoAttempts) throw failure
    }
  }
}
