import type { EvalLayerResult } from '@/common/api/evalResults'
import { toMediaItems } from '@/common/utils/imageTools'
import { saveHouseResult } from '@/features/inspection/houseRecords'
import type { SendingNote } from '@/features/inspection/localTables'
import { recordedIssues, seenOf } from '@/features/inspection/resultRules'
import { now } from '@/features/inspection/uploadQueue'
import type { HouseForm } from './useHouseForm'

/** Stores the result of a form on this phone until its upload. */
export function keepResult(
  { at, place = '', stored, buttons, issues }: HouseForm,
  uid: string,
  doneUserName: string,
  { images, buttonValue = 0, issueLst = [], handleCode = '', suffix = '', ...entered }: EvalLayerResult,
  /** Note of an attempt without a response: the server may already have this result. */
  sending?: SendingNote<EvalLayerResult>,
): Promise<void> {
  return saveHouseResult(at, {
    ...entered,
    uid,
    images: toMediaItems(images, 'offline'),
    buttonValue,
    issueLst,
    selectedIssueIds: issueLst,
    handleCode,
    // Only results from the server have a `code`.
    wasListed: stored && 'code' in stored,
    seenContent: stored && (seenOf(stored).content ?? ''),
    suffix,
    pointCode: at.pointCode,
    issues: recordedIssues(issueLst, issues(), stored?.issues),
    isMultiData: true,
    pointFullName: place,
    doneTime: now(),
    doneUserName,
    sending,
    button: buttons.value.find(({ value }) => value === buttonValue),
  })
}
