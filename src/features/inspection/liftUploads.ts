import { deleteEvalResult, type EvalLayerResult, saveEvalPatResult } from '@/common/api/evalResults'
import { monthFolder } from '@/common/upload/oss/oss'
import { askForLiftResult, storedLiftItem } from './askServer'
import { uploaded } from './liftCopy'
import { changeLiftItem, type Lift, readLiftItem, topItemOf } from './liftRecords'
import type { LiftCopyItem, LiftDeletion } from './localTables'
import { photosPath } from './resultRules'
import { type Upload, uploadAll, type UploadCount, uploadRecord } from './uploadQueue'

type Body = EvalLayerResult | LiftDeletion

function bodyOf({ assignCode, pointCode }: Lift, item: LiftCopyItem): Body {
  if (item.actionType === 'delete') return { deletes: item.handleCode || item.code }
  return {
    ...{ checkLocation: false, videos: [], voices: [], images: item.imageLst ?? [] },
    ...{ buttonValue: item.buttonValue || 0, content: item.content ?? '', assignCode, pointCode, assignDataCode: item.code },
    ...{ scoreValue: item.scoreValue || 0, latitude: item.latitude ?? '', longitude: item.longitude ?? '' },
    ...{ issueLst: item.selectedIssueIds ?? [], suffix: item.suffix ?? '', handleCode: item.handleCode ?? '' },
    ...(item.degreeCode && { degreeCode: item.degreeCode, ...(typeof item.degreeCount === 'number' && { degreeCount: item.degreeCount }) }),
  }
}

function uploadOf(lift: Lift, code: string): Upload<LiftCopyItem, Body> {
  const { assignCode } = lift
  return {
    uid: `${assignCode}/${lift.pointCode}/${code}`,
    folder: monthFolder(photosPath(assignCode)),
    photoAttempts: 1,
    photosOf: ({ actionType, imageLst = [] }) => (actionType === 'delete' ? [] : imageLst),
    withPhotos: (item, imageLst) => ({ ...item, imageLst }),
    async read() {
      const item = await readLiftItem(lift, code)
      return item?.actionType ? item : undefined
    },
    // What was saved or deleted on the server meanwhile waits no more.
    change: (alter, also) => changeLiftItem(lift, code, (item) => (item.actionType && alter(item)) || item, { counts: false, also }),
    bodyOf: (item) => bodyOf(lift, item),
    async send(body) {
      if ('deletes' in body) return (await deleteEvalResult({ assignCode, code: body.deletes })).data ?? ''
      return (await saveEvalPatResult(body)).data ?? ''
    },
    async ask({ at, body }) {
      const topAssignDataCode = await topItemOf(lift, code)
      if ('deletes' in body) return (await storedLiftItem(lift, topAssignDataCode, code))?.handleCode === body.deletes ? undefined : ''
      // An edit sent twice changes nothing.
      return body.handleCode ? undefined : askForLiftResult({ at, body }, topAssignDataCode)
    },
    // Recorded, sent without an answer and deleted again: there is nothing to delete on the server.
    notArrived: (item) => (item.actionType === 'delete' && !item.handleCode ? uploaded('')(item) : { ...item, sending: undefined }),
    arrived: (item, handleCode) => uploaded(handleCode)(item),
    arrivedEarlier: (item, handleCode) => ({ ...item, handleCode, actionType: item.actionType === 'add' ? 'edit' : item.actionType }),
  }
}

/** Uploads the changes of these check items; see `uploadAll`. */
export const uploadLiftChanges = (lift: Lift, codes: string[]): Promise<UploadCount | undefined> =>
  uploadAll(codes.map((code) => () => uploadRecord(uploadOf(lift, code))))
