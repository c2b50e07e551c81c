import { deleteWaitHandleRecords, type EvalFinding, type EvalLayerResult, saveWaitHandleRecord } from '@/common/api/evalResults'
import { uploadKeptPhotos } from '@/common/upload/formPhotos'
import { monthFolder } from '@/common/upload/oss/oss'
import type { MediaItem } from '@/common/utils/imageTools'
import { askForFinding, askForWaitingResult } from './askServer'
import { saveFinding } from './findingRecords'
import { findingBody, type FindingEntry } from './findingUploads'
import { changeRows } from './localStore'
import { type EvalWaitHandleRecord, type SendingNote, sentRecords } from './localTables'
import { photosPath } from './resultRules'
import { isSameBody, now, wasRefused } from './uploadQueue'

const saidAndShown = ({ content, images = [] }: { content: string; images?: { url: string }[] }) => [content, images.map(({ url }) => url)]

type Degree = Pick<EvalWaitHandleRecord, 'degreeCode' | 'degreeLabel' | 'degreeUnit' | 'degreeCount'>

/**
 * Saves the finding of one form, on the server or on this phone. After a lost answer the next try asks first, so that no
 * second finding comes of it. To be created once for each form. `asResult`: it was sent as a result before, and the server
 * may have that one; then there is nothing left to save.
 */
export function createFindingSaver(asResult?: SendingNote<EvalLayerResult>) {
  let open: SendingNote<EvalFinding> | undefined
  /** Photos that were kept on this phone and are uploaded by now. */
  const uploaded = new Map<string, MediaItem>()

  async function upload(form: FindingEntry): Promise<EvalFinding> {
    for (const photo of form.images) {
      const [stored] = uploaded.has(photo.url) ? [] : await uploadKeptPhotos([photo], monthFolder(photosPath(form.assignCode)))
      if (stored) uploaded.set(photo.url, stored)
    }
    return findingBody(known(form))
  }
  const known = (form: FindingEntry): FindingEntry => ({ ...form, images: form.images.map((photo) => uploaded.get(photo.url) ?? photo) })

  /** What was changed since it was sent is in no result yet. */
  const noteOfResult = (form: FindingEntry) => (asResult && isSameBody(saidAndShown(asResult.body), saidAndShown(form)) ? asResult : undefined)

  /** Gives the finding's code, and its photos as the server has them. */
  async function online(form: FindingEntry): Promise<{ code: string; images: MediaItem[] }> {
    const note = noteOfResult(form)
    const result = note && await askForWaitingResult(note, form.communityId, '')
    if (result) return settled(result, form)
    if (note) asResult = undefined
    const body = await upload(form)
    const arrived = open && await askForFinding(open, '')
    if (arrived && isSameBody(open?.body, body)) return settled(arrived, form)
    // It was sent as it stood then.
    if (arrived) await deleteWaitHandleRecords([arrived])
    open = { at: now(), body }
    try {
      return await settled((await saveWaitHandleRecord(body)).data ?? '', form)
    } catch (failure) {
      if (wasRefused(failure)) open = undefined
      throw failure
    }
  }

  /** No other record without an answer may take this one for its own. */
  async function settled(code: string, form: FindingEntry) {
    open = undefined
    if (code) await changeRows(async (rows) => rows.put(sentRecords, { code, uid: code, data: Date.now() })).catch(() => undefined)
    return { code, images: known(form).images }
  }

  const offline = (form: FindingEntry, degree: Degree, assignDataName: string): Promise<void> => saveFinding({
    ...{ ...findingBody(known(form)), voices: [], videos: [], ...degree, createTime: now() },
    ...{ buttonValue: 0, scoreLimit: 5, scoreValue: 5, status: false, sending: open, asResult: noteOfResult(form) },
  }, assignDataName)

  return { online, offline }
}
