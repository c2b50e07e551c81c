import type { SupervisionAssetResult } from '@/common/api/supervision'
import type { ReadStored } from './formFields'
import { firstSet, flatten, isRecord, listOf, type Members, textOf, tryParseJsonString } from './storedText'
import { codesOfStored, storedIn } from './storedValues'

/** Servers give what was entered in one of two shapes, both with several names for their lists. */
const shapes = [
  {
    groups: ['formResultList', 'formResultVOList', 'formResultVos', 'formResults'],
    items: ['formItemResults', 'formItemResultList', 'formItemResultVOList', 'formItemResultVos'],
  },
  {
    groups: ['dimensionFormDataList', 'dimensionFormDataVOList', 'dimensionFormDataVos', 'dimensionFormData'],
    items: ['formItemDataList', 'formItemDataVOList', 'formItemDataVos', 'itemDataList'],
  },
]

const recordsUnder = (holder: Members, names: string[]) => listOf<unknown>(tryParseJsonString(firstSet(holder, names))).filter(isRecord)

/** An asset as it was entered: its forms, all answers, and what is stored for an item of the one that describes it. */
export function readSavedAsset(sent: SupervisionAssetResult) {
  const asset: Members = isRecord(sent.data) ? { ...sent, ...sent.data } : sent
  const entered =
    shapes
      .map(({ groups, items }) => flatten(recordsUnder(asset, groups).map((group) => recordsUnder(group, items))))
      .find(({ length }) => length) ?? []
  const values = new Map<string, unknown>()
  for (const item of entered) {
    const value = listOf(item.children).length ? item.children : storedIn(item)
    for (const code of codesOfStored(item)) values.set(code, value)
  }
  const readStored: ReadStored = ({ code, options }) => values.get(textOf(code)) ?? values.get(textOf(options?.key))
  return { formCode: textOf(asset.formCode || asset.code), supervisionFormCode: textOf(asset.supervisionFormCode), entered, readStored }
}
