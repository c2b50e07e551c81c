import { type EvalFinding, saveWaitHandleRecord } from '@/common/api/evalResults'
import { monthFolder } from '@/common/upload/oss/oss'
import type { MediaItem } from '@/common/utils/imageTools'
import { askForFinding } from './askServer'
import { alterFinding, readFinding } from './findingRecords'
import type { EvalWaitHandleRecord } from './localTables'
import { photosPath } from './resultRules'
import { type Upload, uploadAll, type UploadCount, uploadRecord } from './uploadQueue'

const bodyOf = ({ assignDataCode, assignCode, communityId, images, content }: EvalWaitHandleRecord): EvalFinding =>
  ({ assignDataCode, assignCode, communityId, images, voices: [], videos: [], longitude: '', latitude: '', content })

function uploadOf(finding: EvalWaitHandleRecord): Upload<EvalWaitHandleRecord, EvalFinding> {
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
    bodyOf,
    send: async (body) => (await saveWaitHandleRecord(body)).data ?? '',
    ask: (note) => askForFinding(note, uid),
    notArrived: (record) => ({ ...record, sending: undefined }),
    arrived: () => undefined,
    // Nothing changes a finding on this phone.
    arrivedEarlier: (record) => record,
  }
}

/** See `uploadAll`. */
export const uploadFindings = (chosen: EvalWaitHandleRecord[]): Promise<UploadCount | undefined> =>
  uploadAll(chosen.map((finding) => () => uploadRecord(uploadOf(finding))))
