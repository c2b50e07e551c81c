import type { SupervisionDimensionResult } from '@/common/api/supervision'
import { inOrder } from './formFields'
import { readDimension } from './sentRecords'
import { resultTags, type StatusTag } from './statusTags'
import { listOf, type Members, recordsIn, textOf } from './storedText'

/** Dimension of the form, with its latest results. */
export interface ResultDimension {
  code: string
  title: string
  tags: StatusTag[]
  /** Results as text. If they have none, the text only says whether the dimension is filled in: "已填写" or "未填写". */
  text: string
  isFilled: boolean
  /** Shows a tick behind the text: the dimension is filled in, but its results have no text. */
  isTicked: boolean
}

/** Returns the number to show for a position: "01." for the first. */
export const shortNumber = (place: number) => `${String(place + 1).padStart(2, '0')}.`

/** Adds `sortOrder` to each entry: the entry's own number or, if this number is missing or 0, the position, counted from 1. */
export const withOrder = <Entry extends Members>(entries: Entry[], orderOf: (entry: Entry) => unknown) =>
  entries.map((entry, place) => ({ ...entry, sortOrder: Number(orderOf(entry)) || place + 1 }))

export function readResultDimensions(sent: SupervisionDimensionResult[] | null): ResultDimension[] {
  const dimensions = withOrder(recordsIn(sent), ({ sortOrder }) => sortOrder)
  return inOrder(dimensions, () => 0)
    .map((dimension: Members) => {
      const display = textOf(dimension.fieldValueDisplay).trim()
      const isSupervised = Boolean(dimension.isSupervision)
      const { code, title } = readDimension(dimension)
      return {
        code,
        title,
        tags: resultTags(listOf(dimension.totalStatus)),
        text: display || (isSupervised ? '已填写' : '未填写'),
        isFilled: isSupervised || Boolean(display),
        isTicked: isSupervised && !display,
      }
    })
    .filter(({ code }) => code)
}
