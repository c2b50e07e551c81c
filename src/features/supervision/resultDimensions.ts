import type { SupervisionDimensionResult } from '@/common/api/supervision'
import { inOrder } from './formFields'
import { readDimension } from './sentRecords'
import { resultTags, type StatusTag } from './statusTags'
import { listOf, type Members, recordsIn, textOf } from './storedText'

/** A dimension of the form, with what was found there the last time. */
export interface ResultDimension {
  code: string
  title: string
  tags: StatusTag[]
  /** What is said of it. */
  text: string
  isFilled: boolean
  /** It was filled in, and there are no words for what was found. */
  isTicked: boolean
}

/** "01." for the first. */
export const shortNumber = (place: number) => `${String(place + 1).padStart(2, '0')}.`

/** The number that a record names, or its place where that says nothing. */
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
