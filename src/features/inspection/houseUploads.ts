import { type EvalLayerResult, saveEvalPatResult } from '@/common/api/evalResults'
import { monthFolder } from '@/common/upload/oss/oss'
import type { MediaItem } from '@/common/utils/imageTools'
import { mergeLines, withShownLines } from '@/mixins/saving/mergeLines'
import { findResult, findSent, noteOf, resultsIn } from './askServer'
import { alterHouseResult, type HouseItem, readHouseResult } from './houseRecords'
import type { EvalOfflineHouseRecord } from './localTables'
import { photosPath } from './resultRules'
import { type Upload, uploadAll, uploadCall, type UploadCount, uploadRecord } from './uploadQueue'

/** Key of a waiting record: its place, its check item and its `uid`. */
interface WaitingHouseResult extends HouseItem {
  uid: string
}

const bodyOf = (record: EvalOfflineHouseRecord): EvalLayerResult => ({
  checkLocation: false,
  videos: [],
  voices: [],
  images: record.images.length > 0 ? record.images : undefined,
  buttonValue: record.buttonValue || 0,
  content: record.content,
  assignCode: record.assignCode,
  pointCode: record.pointCode,
  assignDataCode: record.assignDataCode,
  scoreValue: record.scoreValue || 0,
  latitude: record.latitude,
  longitude: record.longitude,
  issueLst: record.selectedIssueIds ?? [],
  suffix: record.suffix,
  handleCode: record.handleCode || '',
  isMultiData: true,
})

const uploadOf = (at: WaitingHouseResult, communityId: string): Upload<EvalOfflineHouseRecord, EvalLayerResult> => ({
  uid: at.uid,
  folder: monthFolder(photosPath(at.assignCode)),
  photoTries: 2,
  photosOf: ({ images }) => images,
  withPhotos: (record, images) => ({ ...record, images: images as MediaItem[] }),
  read: () => readHouseResult(at, at.uid),
  change: (alter, also) => alterHouseResult(at, at.uid, alter, also),
  bodyOf,
  async note(body) {
    if (body.handleCode) {
      const stored = await findResult({ ...body, communityId }, body.handleCode, uploadCall)
      await alterHouseResult(at, at.uid, (record) => {
        // Keep the edits of colleagues: the place to which they have moved the result, and their lines of the text. Without
        // `seenContent` the two texts can't be merged, so the text on this phone replaces the server's text.
        if (stored) {
          const { content: seenContent = '', pointCode } = stored
          const before = record.seenContent
          // If this phone has sent an earlier version and got no response, the lines of this version on the server count as the user's
          // own: later corrections by the user replace them.
          const known = record.sending ? withShownLines(before, seenContent, record.sending.body.content, before) : before
          const content = before === undefined ? record.content : mergeLines(record.content, known, seenContent)
          return { ...record, wasListed: true, pointCode: pointCode || record.pointCode, content, seenContent }
        }
        // If a colleague has deleted the result, the entry is sent as a new one.
        return record.wasListed ? { ...record, handleCode: '', wasListed: false } : record
      })
    }
    return noteOf(resultsIn(communityId, uploadCall), body)
  },
  send: async (body) => (await saveEvalPatResult(body, uploadCall)).data ?? '',
  findSent: (note) => findSent(resultsIn(communityId, uploadCall), note, at.uid),
  // No request tells whether a change of a stored result has arrived. `sending` stays, so that `note` can compare the sent text with
  // the server's text.
  notArrived: (record) => (record.sending?.body.handleCode ? record : { ...record, sending: undefined }),
  arrived: () => undefined,
  arrivedEarlier: (record, handleCode, { content: seenContent }) => ({ ...record, handleCode, seenContent }),
})

/** Uploads waiting results of houses; see `uploadAll`. */
export const uploadHouseResults = (records: WaitingHouseResult[], communityId: string): Promise<UploadCount | undefined> =>
  uploadAll(records.map((record) => (stillHere) => uploadRecord(uploadOf(record, communityId), stillHere)))
