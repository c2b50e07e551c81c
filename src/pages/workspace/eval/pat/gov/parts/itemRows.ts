import type { EvalCycleLevel, EvalItemHandle, EvalItemInCycle } from '@/common/api/evalItems'
import type { EvalAssignInfo } from '@/common/api/evalProjects'

/** A level of check items, or the list of an item's results. */
export interface ItemLevel {
  title: string
  /** Code of the item whose children or results are listed. Empty at the top level. */
  code: string
  hasResults?: boolean
}

/** A check item with its first result, if there is one, or a single result on the list of an item's results. */
export interface ItemRow {
  item: EvalItemInCycle
  result?: EvalItemHandle
  isResult: boolean
}

/**
 * Returns the code of the item whose children to request. An item's results arrive together with the item, so their list makes the
 * same request as the level above.
 */
export const parentCodeOf = (levels: ItemLevel[]): string => levels.filter(({ hasResults }) => !hasResults).pop()!.code

/** Returns the item whose results a level shows. undefined: the level shows items, or the item no longer exists. */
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

/** Returns the target of a tap on a row: further items, the item's results, the form, or the flow for lifts or houses. */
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

/** Returns what a row shows: a whole result, only its score, or only the number of results. Groups of check items show no number. */
export function shownOf({ item, isResult }: ItemRow, project: Project): 'all' | 'brief' | 'count' {
  if (isResult || (item.leaf && !isByCycle(item))) return 'all'
  return item.leaf && !isByButton(project) ? 'brief' : 'count'
}

/** Returns the score of a row's result beside the highest possible score. The server may leave out either. */
export const scoreText = ({ item, result }: ItemRow): string =>
  `分数: ${result?.scoreValue ?? 0}/${result?.scoreLimit || item.totalScore || 0}`
