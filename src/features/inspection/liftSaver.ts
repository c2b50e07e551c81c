import type { EvalDegreeLevel, EvalIssueNode } from '@/common/api/evalProjects'
import type { EvalLayerResult, ResultIssue } from '@/common/api/evalResults'
import { resultsAtLift } from './askServer'
import { asRecordedHere, type LiftEntry } from './liftCopy'
import { changeLiftItem, type Lift, mirrorLiftResult, readLiftItem, saveLiftResult } from './liftRecords'
import { liftUid } from './liftUploads'
import { waitBriefly } from './localStore'
import type { LiftCopyItem } from './localTables'
import { recordedIssues } from './resultRules'
import { createResultSaver } from './resultSaver'
import { sendOrKeep } from './team'

interface Names {
  issues?: EvalIssueNode[]
  /** Issues of the result that is edited. */
  storedIssues?: ResultIssue[]
  degrees?: EvalDegreeLevel[]
}

/** Converts a result to the fields of the lift's copy. If the form asks for no degree, the earlier degree stays. */
function liftEntryOf(body: EvalLayerResult, { issues, storedIssues = [], degrees }: Names): LiftEntry {
  const {
    images = [],
    issueLst = [],
    buttonValue,
    scoreValue,
    content,
    suffix,
    latitude,
    longitude,
    degreeCode = '',
    degreeCount = '',
  } = body
  const degree = degrees?.find(({ value }) => String(value) === String(degreeCode))
  const entry: LiftEntry = {
    buttonValue,
    scoreValue,
    content,
    suffix,
    latitude,
    longitude,
    imageLst: images,
    selectedIssueIds: issueLst,
    issues: recordedIssues(issueLst, issues, storedIssues),
  }
  return degrees ? { ...entry, degreeCode, degreeLabel: degree?.label ?? '', degreeUnit: degree?.unit ?? '', degreeCount } : entry
}

/** Saves the result of one form, on the server or on this phone. Create a new saver for each form. */
export function createLiftSaver({
  lift,
  code,
  topAssignDataCode,
  editing,
  opened,
  names,
}: {
  lift: Lift
  /** Code of the check item. */
  code: string
  topAssignDataCode: string
  /** The item has a result. */
  editing: boolean
  /** The item with which the form was opened. */
  opened?: LiftCopyItem
  names: () => Names
}) {
  const post = createResultSaver({
    kind: resultsAtLift(topAssignDataCode),
    uid: liftUid(lift, code),
    // Puts this result in the place of an older change that still waits for its upload. Otherwise, if the app is closed before the
    // response, the next upload would overwrite the new result with the old change.
    noted(note) {
      const record = asRecordedHere(liftEntryOf(note.body, names()), editing, note.name)
      return waitBriefly(changeLiftItem(lift, code, (item) => (item.actionType ? { ...record(item), sending: note, earlier: item } : item)))
    },
    refused: () => waitBriefly(changeLiftItem(lift, code, (item) => item.earlier ?? item)),
  })

  const keep = (body: EvalLayerResult, author?: string): Promise<void> =>
    saveLiftResult(lift, code, liftEntryOf(body, names()), editing, post.unansweredNote(), author, opened)

  return {
    async online(body: EvalLayerResult): Promise<void> {
      // While the form was open, an upload may have stored this result: its code is then in the copy on this phone, and must be sent,
      // too. But the copy may also have the code of a result that a colleague has deleted. So the copy's code isn't used if the form
      // has edited a stored result, or if the change in the copy got no response.
      const known = editing && opened?.handleCode ? undefined : await waitBriefly(readLiftItem(lift, code))
      const handleCode = body.handleCode || (!known?.sending && known?.handleCode) || ''
      const stored = await sendOrKeep(
        () => post({ ...body, handleCode }),
        (author) => keep(body, author),
      )
      await waitBriefly(mirrorLiftResult(lift, code, liftEntryOf(stored.body, names()), stored.code))
    },
    offline: (body: EvalLayerResult): Promise<void> => keep(body),
  }
}
