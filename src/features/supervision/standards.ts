import type { SupervisionFormItem, SupervisionStandard } from '@/common/api/supervision'
import type { FieldValue, Standard, SupervisionFormField, SupervisionOption } from './formModel'
import type { FormProfile } from './formProfiles'
import { flatten, isRecord, listOf, type Members, textOf, tryParseJsonString } from './storedText'

// Reads standards, which tell an inspector what a sound state looks like. The server sends them with an item, for the item or its
// options, or in one list for the whole dimension, where `relateCode` names the item or option.

/** A single standard, or several standards by the names of their items or options. */
type StandardConfig = Members

const isStandardObject = (value: unknown): value is SupervisionStandard =>
  isRecord(value) && ('summary' in value || 'detail' in value || 'coverImage' in value || listOf(value.images).length > 0)

export function normalizeStandard(value: unknown): Standard | undefined {
  if (!isStandardObject(value)) return undefined
  const images = listOf(value.images)
    .map((image) => textOf(isRecord(image) ? image.url || image.path : image))
    .filter(Boolean)
  const coverImage = textOf(value.coverImage)
  return {
    ...value,
    coverImage,
    summary: textOf(value.summary),
    detail: textOf(value.detail),
    images: coverImage && !images.includes(coverImage) ? [coverImage, ...images] : images,
  }
}

/** Returns the names under which an item's `standardConfig` may hold the standards of the item, the likeliest name first. */
function getStandardConfigKeyCandidates(item: SupervisionFormItem): string[] {
  const options: Members = item.options ?? {}
  const own = { ...item } as Members
  const named = [
    ...['key', 'formKey', 'fieldKey', 'fieldCode', 'label', 'name'].map((name) => options[name]),
    ...['formKey', 'key', 'fieldKey', 'fieldCode', 'name', 'code', 'id'].map((name) => own[name]),
    ...Object.values(options),
    ...Object.values(own),
  ]
  return [...new Set(named.filter((name) => typeof name !== 'object').map((name) => textOf(name).trim()))].filter(Boolean)
}

/** Returns the standards of an item from its `standardConfig`, which may also hold the standards of other items. */
export function extractItemStandardConfig(
  item: SupervisionFormItem,
  isPictureChoice: boolean,
  { jsonStarts }: FormProfile,
): StandardConfig | undefined {
  const config = tryParseJsonString(item.standardConfig, jsonStarts)
  if (!isRecord(config)) return undefined
  if (isStandardObject(config)) return config as StandardConfig
  const keys = Object.keys(config)
  const found = getStandardConfigKeyCandidates(item).find((name) => name in config)
  const part = found === undefined ? undefined : config[found]
  const only = keys.length === 1 ? config[keys[0]] : undefined
  const chosen = isPictureChoice ? (isRecord(part) && !isStandardObject(part) ? part : (only ?? config)) : found === undefined ? only : part
  return isRecord(chosen) ? chosen : undefined
}

/** Returns the standard under a name, at the top level or one level below. A `config` that is a single standard fits any name. */
function resolveStandardFromConfig(config: StandardConfig | undefined, key: string): SupervisionStandard | undefined {
  if (isStandardObject(config)) return config
  if (!config || !key) return undefined
  return [config, ...Object.values(config).filter(isRecord)].map((level) => level[key]).find(isStandardObject)
}

const noPicture = '/static/images/icon/empty/no-data.png'

/** Adds the standards to their options. The picture and text of a standard replace those of the option. */
export const applyStandardConfigToOptions = (
  options: SupervisionOption[],
  config: StandardConfig | undefined,
  isPictureChoice: boolean,
  { describesItems }: FormProfile,
) =>
  options.map((option): SupervisionOption => {
    const standard = normalizeStandard(resolveStandardFromConfig(config, option.value))
    const placeholder = isPictureChoice && (standard || describesItems) ? noPicture : ''
    return { ...option, standard, image: standard?.coverImage || option.image || placeholder, desc: standard?.summary || option.desc }
  })

/** Returns the standard for the stored value of an item, such as the chosen option, or else for the item itself. */
export const standardOfItem = (config: StandardConfig | undefined, value: FieldValue, id: string) =>
  normalizeStandard(
    resolveStandardFromConfig(config, typeof value === 'object' ? '' : textOf(value)) ?? resolveStandardFromConfig(config, id),
  )

// --- Standards that a tap opens

export interface ShownStandards {
  list: Standard[]
  start: number
}

type Related = Standard[]

/** Returns the standards that a form lists for a dimension. */
export const getRelateStandardList = (lists: unknown, dimensionCode: string): Related =>
  listOf(isRecord(lists) ? lists[dimensionCode.trim()] : undefined)
    .map(normalizeStandard)
    .filter((standard) => standard !== undefined)

const belongsTo = ({ relateCode }: Standard, code: string) => textOf(relateCode) === code

/** Returns the standards of a field's options, in the order of the options. */
const ofOptions = ({ options }: SupervisionFormField, related: Related): Standard[] =>
  flatten(
    options.map(({ value, label }) =>
      related
        .filter((standard) => belongsTo(standard, value))
        .map((standard) => ({ ...standard, relateTitle: label || standard.relateTitle })),
    ),
  )

const ofItem = ({ id, label }: SupervisionFormField, related: Related): Standard[] =>
  related.filter((standard) => belongsTo(standard, id)).map((standard) => ({ ...standard, relateTitle: standard.relateTitle || label }))

const startAt = (list: Standard[], code: string): ShownStandards => ({
  list,
  start: Math.max(
    0,
    list.findIndex((standard) => belongsTo(standard, code)),
  ),
})

/** Returns the standards that open after a tap on the picture of an option. */
export function standardsOfOption(
  field: SupervisionFormField,
  option: SupervisionOption,
  related: Related,
  { describesItems }: FormProfile,
): ShownStandards {
  const listed = ofOptions(field, related)
  if (listed.length) return startAt(listed, option.value)
  const ownOf = ({ value, label, standard }: SupervisionOption) =>
    standard ? [{ ...standard, relateCode: value, relateTitle: label || field.label }] : []
  if (!describesItems) return startAt(flatten(field.options.map(ownOf)), option.value)
  const forItem = ofItem(field, related)
  return { list: forItem.length ? forItem : ownOf(option), start: 0 }
}

/** Returns the standards that open after a tap on the description of an item. The list is never empty. */
export function standardsOfItem(field: SupervisionFormField, value: FieldValue, related: Related): ShownStandards {
  const { label, standard, detail, description } = field
  const forItem = ofItem(field, related)
  if (forItem.length) return { list: forItem, start: 0 }
  const [chosen] = (Array.isArray(value) ? value : [value]) as unknown[]
  const listed = ofOptions(field, related)
  if (listed.length) return startAt(listed, textOf(chosen))
  if (standard) return { list: [{ ...standard, relateTitle: label }], start: 0 }
  return { list: [{ summary: label || '说明', relateTitle: label, detail: detail || description, images: [] }], start: 0 }
}
