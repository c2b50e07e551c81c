import type { EvalCycleLevel, EvalItemHandle, EvalItemInCycle } from '@/common/api/evalItems'
import type { EvalAssignInfo } from '@/common/api/evalProjects'

/** A level of check items, or the results of one. */
export interface ItemLevel {
  title: string
  /** Empty at the top. */
  code: string
  hasResults?: boolean
}

/** A check item with its first result, or one of several results. */
export interface ItemRow {
  item: EvalItemInCycle
  result?: EvalItemHandle
  isResult: boolean
}

/** The item whose children are shown, also while the results of one of them are. */
export const parentCodeOf = (levels: ItemLevel[]): string => levels.filter(({ hasResults }) => !hasResults).pop()!.code

/** The item whose results a level shows; undefined: it shows items, or the item has gone. */
export const itemOfLevel = (reply: EvalCycleLevel | null, { code, hasResults }: ItemLevel): EvalItemInCycle | undefined =>
  hasResults ? reply?.list?.find(({ assignDataCode }) => assignDataCode === code) : undefined

export function itemRows(reply: EvalCycleLevel | null, level: ItemLevel): ItemRow[] {
  if (!level.hasResults) return (reply?.list ?? []).map((item) => ({ item, result: item.handles?.[0], isResult: false }))
  const item = itemOfLevel(reply, level)
  return (item?.handles ?? []).map((result) => ({ item: item!, result, isResult: true }))
}

type Project = Pick<EvalAssignInfo, 'btnType'>

const isByCycle = ({ evalType }: EvalItemInCycle) => Number(evalType) === 20
export const isByButton = ({ btnType }: Project) => Number(btnType) === 1

/** What a tap on a row leads to: further items, the item's results, the form, or the flow of lifts or houses. */
export function wayFrom(
  { item, isResult }: ItemRow,
  project: Project,
  isTop: boolean,
): 'items' | 'results' | 'form' | 'placedForm' | 'lift' | 'house' {
  if (item.leaf) {
    if (!isByCycle(item) || !isByButton(project)) return 'form'
    return isResult ? 'placedForm' : 'results'
  }
  const kind = isTop && isByCycle(item) ? Number(item.dataType) : 0
  if (kind === 1) return 'lift'
  return kind === 3 ? 'house' : 'items'
}

/** How much a row says of its result: all, what it came to, or only how many there are. */
export function shownOf({ item, isResult }: ItemRow, project: Project): 'all' | 'brief' | 'count' {
  if (isResult || (item.leaf && !isByCycle(item))) return 'all'
  return item.leaf && !isByButton(project) ? 'brief' : 'count'
}
