import { type LogicItemMeta, type LogicVisibility, resolveLogicVisibility } from './formLogic'
import { assetTask, logicKindOf } from './formProfiles'
import type { SavedProfile } from './savedValues'
import { firstSet, isRecord, listOf, type Members, textOf, tryParseJsonString } from './storedText'
import { readChoice } from './storedValues'

/** Saved items, under the code of their dimension. */
export type SavedDimensions = { dimensionCode: string, items: unknown }[]

/** What the display rules left to see when these values were entered: an item counts as it does on the task page. */
export function visibilityOfSaved(logicList: unknown, dimensions: SavedDimensions, { rawOf }: SavedProfile): LogicVisibility {
  const itemMetaMap: Record<string, LogicItemMeta> = {}
  const snapshot: Members = {}
  for (const { dimensionCode, items } of dimensions) {
    for (const item of listOf<unknown>(items).filter(isRecord)) {
      const code = textOf(firstSet(item, ['formItemCode', 'code', 'id'])).trim()
      if (!code) continue
      const rawType = logicKindOf(textOf(firstSet(item, ['formItemType', 'type'])))
      const multiple = assetTask.isMultipleInRules(rawType, isRecord(item.options) ? item.options.multiple : undefined)
      itemMetaMap[code] = { rawType, multiple, dimensionCode }
      snapshot[code] = multiple ? readChoice(tryParseJsonString(rawOf(item)), true, assetTask) : rawOf(item)
    }
  }
  return resolveLogicVisibility({ logicList, dimensionCodes: dimensions.map(({ dimensionCode }) => dimensionCode).filter(Boolean), itemMetaMap, snapshot })
}
