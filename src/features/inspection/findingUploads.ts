import { deleteWaitHandleRecords, type EvalFinding, saveWaitHandleRecord } from '@/common/api/evalResults'
import { monthFolder } from '@/common/upload/oss/oss'
import type { MediaItem } from '@/common/utils/imageTools'
import { findingsOfProject, findSent, nobodyKnows, noteOf, resultsIn } from './askServer'
import { alterFinding, readFinding } from './findingRecords'
import { type EvalWaitHandleRecord, sentRecords } from './localTables'
import { photosPath } from './resultRules'
import {
  needSender,
  type StillHere,
  ignoreRefusal,
  type Upload,
  uploadAll,
  uploadCall,
  type UploadCount,
  uploadRecord,
} from './uploadQueue'

/** What is entered for a finding, and what it belongs to. */
export type FindingEntry = Pick<EvalWaitHandleRecord, 'assignDataCode' | 'assignCode' | 'communityId' | 'images' | 'content'>

export const findingBody = ({
  assignDataCode,
  assignCode,
  communityId,
  images,
  content,
}: FindingEntry): EvalFinding & { images: MediaItem[] } => ({
  assignDataCode,
  assignCode,
  communityId,
  images,
  voices: [],
  videos: [],
  longitude: '',
  latitude: '',
  content,
})

function uploadOf(finding: EvalWaitHandleRecord, stillHere: StillHere): Upload<EvalWaitHandleRecord, EvalFinding> {
  const { code, createTime, assignCode } = finding
  // The first finding of an item always has the same code.
  const uid = `${code}/${createTime}`
  return {
    uid,
    folder: monthFolder(photosPath(assignCode)),
    photoAttempts: 1,
    photosOf: ({ images }) => images,
    withPhotos: (record, images) => ({ ...record, images: images as MediaItem[] }),
    read: () => readFinding(finding, code),
    change: (alter, also) => alterFinding(finding, code, alter, also),
    bodyOf: findingBody,
    note: (body) => noteOf(findingsOfProject(uploadCall), body),
    async send(body) {
      const { replaces } = (await readFinding(finding, code)) ?? {}
      needSender(stillHere)
      if (replaces) {
        await deleteWaitHandleRecords([replaces], uploadCall)
        await alterFinding(finding, code, ({ replaces: _deleted, ...record }) => record)
        needSender(stillHere)
      }
      return (await saveWaitHandleRecord(body, uploadCall)).data ?? ''
    },
    findSent(note) {
      const found = findSent(findingsOfProject(uploadCall), note, uid)
      // Its page has asked the user already.
      return nobodyKnows(note) ? ignoreRefusal(found) : found
    },
    notArrived: (record) => ({ ...record, sending: undefined }),
    arrived: () => undefined,
    // Its form was changed before it came to this phone.
    arrivedEarlier: (record, replaces) => ({ ...record, replaces }),
  }
}

async function uploadFinding(finding: EvalWaitHandleRecord, stillHere: StillHere): Promise<void> {
  const upload = uploadOf(finding, stillHere)
  const note = (await upload.read())?.asResult
  if (note) {
    const code = await ignoreRefusal(findSent(resultsIn(finding.communityId, uploadCall), note, upload.uid))
    await upload.change(
      ({ asResult: _asked, ...record }) => (code === undefined ? record : undefined),
      (rows) => code && rows.put(sentRecords, { code, uid: upload.uid, data: Date.now() }),
    )
  }
  await uploadRecord(upload, stillHere)
}

/** See `uploadAll`. */
export const uploadFindings = (chosen: EvalWaitHandleRecord[]): Promise<UploadCount | undefined> =>
  uploadAll(chosen.map((finding) => (stillHere) => uploadFinding(finding, stillHere)))
