import { type LogicItemMeta, type LogicVisibility, resolveLogicVisibility } from './formLogic'
import { assetTask, logicKindOf } from './formProfiles'
import type { SavedProfile } from './savedValues'
import { readStoredItem } from './sentRecords'
import { isRecord, type Members, recordsIn, tryParseJsonString } from './storedText'
import { readChoice } from './storedValues'

/** Saved items, under the code of their dimension. */
type SavedDimensions = { dimensionCode: string; items: unknown }[]

/** Tells which dimensions and items the display rules show for saved values. The rules read the values as in the form of a visit. */
export function visibilityOfSaved(logicList: unknown, dimensions: SavedDimensions, { rawOf }: SavedProfile): LogicVisibility {
  const itemMetaMap: Record<string, LogicItemMeta> = {}
  const snapshot: Members = {}
  for (const { dimensionCode, items } of dimensions) {
    for (const item of recordsIn(items)) {
      const { type, ...stored } = readStoredItem(item)
      const code = stored.code.trim()
      if (!code) continue
      const rawType = logicKindOf(type)
      const multiple = assetTask.isMultipleInRules(rawType, isRecord(item.options) ? item.options.multiple : undefined)
      itemMetaMap[code] = { rawType, multiple, dimensionCode }
      snapshot[code] = multiple ? readChoice(tryParseJsonString(rawOf(item)), true, assetTask) : rawOf(item)
    }
  }
  return resolveLogicVisibility({
    logicList,
    dimensionCodes: dimensions.map(({ dimensionCode }) => dimensionCode).filter(Boolean),
    itemMetaMap,
    snapshot,
  })
}
