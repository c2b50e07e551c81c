import type { FormLogicRule, SupervisionRecord, SupervisionRecordDetail } from '@/common/api/supervision'
import { inOrder } from './formFields'
import { isLogicVisible } from './formLogic'
import { withOrder } from './resultDimensions'
import { visibilityOfSaved } from './savedLogic'
import { holdsCards, readSavedValues, recordValues, type SavedValue } from './savedValues'
import { readDimension } from './sentRecords'
import { recordTags, type StatusTag, tagsOfTexts } from './statusTags'
import { listOf, type Members, recordsIn, textOf } from './storedText'

/** Returns the names of the inspectors who made a visit. */
export const namesOf = (names: unknown) => listOf(names).map(textOf).filter(Boolean).join('、')

// --- Visits on a list

export interface VisitEntry {
  /** Day of the visit, with the weekday. */
  day: string
  names: string
  codes: { date: string; batchCode: string }
  /** Checked dimensions, with the tags of their findings. */
  lines: { title: string; tags: StatusTag[] }[]
}

function readLine({ dimensionTitle, statusList, statusTextList }: Members) {
  const [statuses, texts] = [listOf(statusList), listOf(statusTextList)]
  return { title: textOf(dimensionTitle) || '—', tags: statuses.length ? recordTags(statuses, texts) : tagsOfTexts(texts) }
}

/** Returns the visits, the latest first. Visits of the same day keep their order. */
export function readVisits(sent: SupervisionRecord[] | null | undefined): VisitEntry[] {
  return recordsIn(sent)
    .map((visit, place) => ({ visit, place, date: textOf(visit.date) }))
    .sort((one, other) => other.date.localeCompare(one.date) || one.place - other.place)
    .map(({ visit, date }) => {
      const lines = inOrder(
        recordsIn(visit.dimensionRecords).map((line) => ({ ...line, sortOrder: line.sort })),
        () => 0,
      ).map(readLine)
      return {
        day: date ? [date, visit.weekDay].filter(Boolean).join(' ') : '—',
        names: namesOf(visit.operNameList) || '—',
        codes: { date, batchCode: textOf(visit.batchCode) },
        lines: lines.length ? lines : [{ title: '—', tags: [] }],
      }
    })
}

// --- One visit

interface VisitDimension {
  title: string
  /** Tags of the dimension; none if the values show the tags. */
  tags: StatusTag[]
  values: SavedValue[]
}

/** Returns the results of a visit, without items that the display rules hid. */
export function readVisitDimensions(detail: SupervisionRecordDetail | null | undefined, rules: FormLogicRule[]): VisitDimension[] {
  const sent = recordsIn(detail?.dimensionDetails)
  const dimensions = inOrder(
    withOrder(sent, ({ sort, sortOrder }) => sort ?? sortOrder),
    () => 0,
  ).map((dimension: Members) => ({ dimension, dimensionCode: readDimension(dimension).code.trim(), items: dimension.formItemResults }))
  const { visibleItemMap } = visibilityOfSaved(rules, dimensions, recordValues)
  const holdsValues = Object.keys(visibleItemMap).length > 0

  return dimensions
    .map(({ dimension, items }) => {
      const values = readSavedValues(items, recordValues).filter(({ code }) => isLogicVisible(visibleItemMap, code))
      return {
        title: readDimension(dimension).title || '—',
        tags: holdsCards(values) ? recordTags(dimension.statusList, dimension.statusTextList) : [],
        values,
      }
    })
    .filter(({ values }) => values.length || !holdsValues)
}
