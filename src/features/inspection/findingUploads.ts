import { deleteWaitHandleRecords, type EvalFinding, saveWaitHandleRecord } from '@/common/api/evalResults'
import { monthFolder } from '@/common/upload/oss/oss'
import type { MediaItem } from '@/common/utils/imageTools'
import { findingsOfProject, findSent, noteOf, outcomeStaysUnknown, resultsIn } from './askServer'
import { alterFinding, readFinding } from './findingRecords'
import { type EvalWaitHandleRecord, sentRecords } from './localTables'
import { photosPath } from './resultRules'
import {
  ignoreRefusal,
  requireSameSender,
  type StillHere,
  type Upload,
  uploadAll,
  uploadCall,
  type UploadCount,
  uploadRecord,
} from './uploadQueue'

/** Content of a finding, with the check item, project and community that it belongs to. */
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
  // The code alone isn't unique: the first finding of a check item always has the same code.
  const uid = `${code}/${createTime}`
  return {
    uid,
    folder: monthFolder(photosPath(assignCode)),
    photoTries: 1,
    photosOf: ({ images }) => images,
    withPhotos: (record, images) => ({ ...record, images: images as MediaItem[] }),
    read: () => readFinding(finding, code),
    change: (alter, also) => alterFinding(finding, code, alter, also),
    bodyOf: findingBody,
    note: (body) => noteOf(findingsOfProject(uploadCall), body),
    async send(body) {
      const { replaces } = (await readFinding(finding, code)) ?? {}
      requireSameSender(stillHere)
      if (replaces) {
        await deleteWaitHandleRecords([replaces], uploadCall)
        await alterFinding(finding, code, ({ replaces: _deleted, ...record }) => record)
        requireSameSender(stillHere)
      }
      return (await saveWaitHandleRecord(body, uploadCall)).data ?? ''
    },
    findSent(note) {
      const found = findSent(findingsOfProject(uploadCall), note, uid)
      // If the server may have a similar finding, the user has already agreed to send this one again. So the upload goes on even if
      // the server refuses the look.
      return outcomeStaysUnknown(note) ? ignoreRefusal(found) : found
    },
    notArrived: (record) => ({ ...record, sending: undefined }),
    arrived: () => undefined,
    // The user edited the form after the lost response: the edited finding replaces the stored one.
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

/** Uploads the chosen findings; see `uploadAll`. */
export const uploadFindings = (chosen: EvalWaitHandleRecord[]): Promise<UploadCount | undefined> =>
  uploadAll(chosen.map((finding) => (stillHere) => uploadFinding(finding, stillHere)))
