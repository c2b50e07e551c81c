import type { SupervisionAssetResult } from '@/common/api/supervision'
import type { ReadStored } from './formFields'
import { firstSet, flatten, isRecord, listOf, type Members, textOf, tryParseJsonString } from './storedText'
import { codesOfStored, storedIn } from './storedValues'

/** Names of the lists with stored values. Servers use one of two formats, each with several names for its lists. */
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

/**
 * Reads a stored asset: the codes of its forms, all entered values, and a function that returns the stored value for an item of the
 * form that describes the asset.
 */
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
