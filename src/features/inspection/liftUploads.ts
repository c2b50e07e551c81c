import { deleteEvalResult, type EvalLayerResult, saveEvalPatResult } from '@/common/api/evalResults'
import { monthFolder } from '@/common/upload/oss/oss'
import { alike } from '@/common/utils/copy'
import { isOwnFile, isRemoteUrl } from '@/common/utils/imageTools'
import { outcomeOf } from '@/common/utils/requestFailures'
import { findSent, resultsAtLift, storedLiftItem } from './askServer'
import { uploaded } from './liftCopy'
import { hasConflict, isShown, mergeWithServer, shownAs } from './liftConflicts'
import { changeLiftItem, type Lift, readLiftItem, topItemOf } from './liftRecords'
import type { LiftCopyItem, LiftDeletion, SendingNote } from './localTables'
import { photosIn, photosPath } from './resultRules'
import { userName } from './team'
import { ignoreRefusal, ignoreRefusalOrNoData, type Upload, uploadAll, uploadCall, type UploadCount, uploadRecord } from './uploadQueue'

type Body = EvalLayerResult | LiftDeletion

function bodyOf({ assignCode, pointCode }: Lift, item: LiftCopyItem): Body {
  if (item.actionType === 'delete') return { deletes: item.handleCode || item.code }
  return {
    checkLocation: false,
    videos: [],
    voices: [],
    // A colleague's result may name a file on another phone, such as "file:///…". With such an address this result couldn't be saved.
    images: photosIn(item.imageLst).filter(({ url }) => isRemoteUrl(url) || isOwnFile(url)),
    buttonValue: item.buttonValue || 0,
    content: item.content ?? '',
    assignCode,
    pointCode,
    assignDataCode: item.code,
    scoreValue: item.scoreValue || 0,
    latitude: item.latitude ?? '',
    longitude: item.longitude ?? '',
    issueLst: item.selectedIssueIds ?? [],
    suffix: item.suffix ?? '',
    handleCode: item.handleCode ?? '',
    degreeCode: item.degreeCode || undefined,
    degreeCount: item.degreeCode && typeof item.degreeCount === 'number' ? item.degreeCount : undefined,
  }
}

/** Returns an id for the change of a check item, unique among the records on this phone. */
export const liftUid = ({ assignCode, pointCode }: Lift, code: string) => `${assignCode}/${pointCode}/${code}`

function uploadOf(lift: Lift, code: string): Upload<LiftCopyItem, Body> {
  const { assignCode } = lift
  const uid = liftUid(lift, code)
  const stored = async () => storedLiftItem(lift, await topItemOf(lift, code), code, uploadCall)

  async function findChange({ body, ...note }: SendingNote<Body>) {
    if ('deletes' in body) return alike((await stored())?.handleCode, body.deletes) ? undefined : ''
    if (body.handleCode) return isShown(body, await stored()) ? body.handleCode : undefined
    return findSent(resultsAtLift(await topItemOf(lift, code), uploadCall), { ...note, body }, uid)
  }

  return {
    uid,
    folder: monthFolder(photosPath(assignCode)),
    photoTries: 1,
    photosOf: ({ actionType, imageLst }) => (actionType === 'delete' ? [] : photosIn(imageLst)),
    withPhotos: (item, imageLst) => ({ ...item, imageLst }),
    async read() {
      const item = await readLiftItem(lift, code)
      return item?.actionType ? item : undefined
    },
    // An item that was saved or deleted on the server meanwhile has no waiting change any more, and stays as it is.
    change: (alter, also) => changeLiftItem(lift, code, (item) => (item.actionType && alter(item)) || item, { counts: false, also }),
    bodyOf: (item) => bodyOf(lift, item),
    async note(body) {
      const [there, waiting] = [await ignoreRefusalOrNoData(stored()), await readLiftItem(lift, code)]
      if (there && waiting && hasConflict(there, waiting)) {
        const item = await changeLiftItem(lift, code, mergeWithServer(there))
        if (!item?.actionType || item.wasJoined) throw new Error('a colleague has recorded or changed a result')
      }
      return { body, name: userName(), codesBefore: [] }
    },
    async send(body) {
      if (!('deletes' in body)) return (await saveEvalPatResult(body, uploadCall)).data ?? ''
      try {
        return (await deleteEvalResult({ assignCode, code: body.deletes }, uploadCall)).data ?? ''
      } catch (failure) {
        // A colleague has deleted the result already.
        if (outcomeOf(failure) === 'refused' && !alike((await stored())?.handleCode, body.deletes)) return ''
        throw failure
      }
    },
    // After a refused look the result is sent again. A lift has one result of each item, so the new one replaces the old one.
    findSent: (note) => ignoreRefusal(findChange(note)),
    // If the user has deleted a new result after it was sent, and the server doesn't have the result, there is nothing left to delete.
    notArrived: (item) => (item.actionType === 'delete' && !item.handleCode ? uploaded('')(item) : { ...item, sending: undefined }),
    arrived: (item, handleCode) => uploaded(handleCode)(item),
    arrivedEarlier: (item, handleCode, body) => ({
      ...item,
      handleCode,
      actionType: item.actionType === 'add' ? 'edit' : item.actionType,
      seen: 'deletes' in body ? undefined : shownAs(body, handleCode),
    }),
  }
}

/** Uploads the changes of these check items; see `uploadAll`. */
export const uploadLiftChanges = (lift: Lift, codes: string[]): Promise<UploadCount | undefined> =>
  uploadAll(codes.map((code) => (stillHere) => uploadRecord(uploadOf(lift, code), stillHere)))
