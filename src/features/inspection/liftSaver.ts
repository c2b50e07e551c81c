import type { EvalDegreeLevel, EvalIssueNode } from '@/common/api/evalProjects'
import type { EvalLayerResult, ResultIssue } from '@/common/api/evalResults'
import { resultsAtLift } from './askServer'
import { type LiftEntry, recordedHere } from './liftCopy'
import { changeLiftItem, type Lift, mirrorLiftResult, readLiftItem, saveLiftResult } from './liftRecords'
import { liftUid } from './liftUploads'
import { inPassing } from './localStore'
import type { LiftCopyItem } from './localTables'
import { recordedIssues } from './resultRules'
import { createResultSaver } from './resultSaver'
import { keptUnlessSent } from './team'

interface Names {
  issues?: EvalIssueNode[]
  /** Of the result that is edited. */
  storedIssues?: ResultIssue[]
  degrees?: EvalDegreeLevel[]
}

/** A result as the lift's copy holds it. Where the form asks for no degree, the earlier one stays. */
export function liftEntryOf(body: EvalLayerResult, { issues, storedIssues = [], degrees }: Names): LiftEntry {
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

/** Saves the result of one form, on the server or on this phone. To be created once for each form. */
export function createLiftSaver({
  lift,
  code,
  topAssignDataCode,
  editing,
  opened,
  names,
}: {
  lift: Lift
  /** Of the check item. */
  code: string
  topAssignDataCode: string
  /** The item has a result. */
  editing: boolean
  /** What the form began with. */
  opened?: LiftCopyItem
  names: () => Names
}) {
  const post = createResultSaver({
    kind: resultsAtLift(topAssignDataCode),
    uid: liftUid(lift, code),
    // A change that waits must not go out over this newer one, should the app be closed before the answer.
    noted(note) {
      const record = recordedHere(liftEntryOf(note.body, names()), editing, note.name)
      return inPassing(changeLiftItem(lift, code, (item) => (item.actionType ? { ...record(item), sending: note, earlier: item } : item)))
    },
    refused: () => inPassing(changeLiftItem(lift, code, (item) => item.earlier ?? item)),
  })

  const keep = (body: EvalLayerResult, author?: string): Promise<void> =>
    saveLiftResult(lift, code, liftEntryOf(body, names()), editing, post.openNote(), author, opened)

  return {
    async online(body: EvalLayerResult): Promise<void> {
      // It may have been uploaded while the form was open.
      const handleCode = body.handleCode || (await inPassing(readLiftItem(lift, code)))?.handleCode || ''
      const stored = await keptUnlessSent(
        () => post({ ...body, handleCode }),
        (author) => keep(body, author),
      )
      await inPassing(mirrorLiftResult(lift, code, liftEntryOf(stored.body, names()), stored.code))
    },
    offline: (body: EvalLayerResult): Promise<void> => keep(body),
  }
}
