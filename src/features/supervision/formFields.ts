/*
 * Builds the form model that the user fills in from the dimensions and items of a ticket.
 * normalizeTicketDimensions sorts the dimensions and passes their items to buildField, which calls
 * itself once more for the columns of a table. The profile decides how kinds, options, limits and
 * standards are read, so the same ticket can give different fields under another profile. A field
 * is first put together with an empty value; then its stored value is converted, and last come the
 * texts that depend on that value.
 */
import type { SupervisionDimension, SupervisionFormItem, SupervisionFormTicket, SupervisionItemOptions } from '@/common/api/supervision'
import type { FieldType, FormDimension, SupervisionFormField, SupervisionOption } from './formModel'
import { type FormProfile, logicKindOf } from './formProfiles'
import { extractOptionValue } from './optionValues'
import { byInspector, normalizeRectifyConfig } from './rectification'
import { applyStandardConfigToOptions, extractItemStandardConfig, standardOfItem } from './standards'
import { normalizeDimensionStatus } from './statusWords'
import { flatten, isRecord, listOf, type Members, settingIn, textOf, tryParseJsonString } from './storedText'
import { readChoice, toFieldValue } from './storedValues'

// Converts a form from the server to the fields that the user fills in.

/** Returns the stored value of an item. undefined: nothing is stored, and the field gets its initial value. */
export type ReadStored = (item: SupervisionFormItem) => unknown

/**
 * A `value` member wins as soon as it exists, even if it holds null; `fieldValue` counts only when
 * the item has no such member.
 */
export const storedInTicket: ReadStored = (item) => ('value' in item ? item.value : item.fieldValue)

/** Sorts entries by `sortOrder`; equal entries keep their order. For an entry without `sortOrder`, `missing` returns the number. */
export const inOrder = <Entry extends { sortOrder?: unknown }>(entries: Entry[], missing: (place: number) => number): Entry[] =>
  entries
    .map((entry, place) => ({ entry, order: textOf(entry.sortOrder) === '' ? missing(place) : Number(entry.sortOrder) || 0, place }))
    .sort((one, other) => one.order - other.order || one.place - other.place)
    .map(({ entry }) => entry)

/**
 * Drops items without a code, because the code becomes the field's id. An item without `sortOrder`
 * counts as 0: the orders 2, none and 1 give none, 1, 2.
 */
const itemsIn = (items: unknown) =>
  inOrder(
    listOf<SupervisionFormItem>(items).filter((item) => textOf(item?.code)),
    () => 0,
  )

/** Returns the dimensions of a form in their order, with their fields. */
export function normalizeTicketDimensions(
  ticket: SupervisionFormTicket | undefined,
  profile: FormProfile,
  readStored = storedInTicket,
): FormDimension[] {
  const sent = listOf<SupervisionDimension>(ticket?.dimensionFormItemList).filter(isRecord) as SupervisionDimension[]
  // With `dimensionsGoByPlace`, a dimension without `sortOrder` gets its place counted from 1, so
  // the third one sent sorts as 3. Otherwise it gets 0 and comes before those with positive
  // numbers. `formItemList` is taken out here so that the result carries the built fields instead
  // of the raw items.
  return flatten(
    inOrder(sent, (place) => (profile.dimensionsGoByPlace ? place + 1 : 0)).map(({ formItemList, ...dimension }) => {
      const dimensionCode = textOf(dimension.dimensionCode || dimension.code).trim()
      // The empty list disappears in flatten, so a dimension without a code is left out together
      // with its items.
      if (!dimensionCode) return []
      const dimensionTitle = dimension.dimensionTitle || dimension.title || dimension.name || ''
      return [
        {
          ...dimension,
          dimensionCode,
          dimensionTitle,
          fields: itemsIn(formItemList).map((item) => buildField(item, dimensionCode, profile, readStored)),
        },
      ]
    }),
  )
}

/**
 * Maps kinds to the few types of fields; buildField treats a kind that isn't listed as "input".
 */
const types: Record<string, FieldType> = {
  radio: 'select',
  checkbox: 'select',
  select: 'select',
  'en-select': 'select',
  textarea: 'textarea',
  datetime: 'datetime',
  rate: 'rate',
  detail: 'detail',
  image: 'upload',
  file: 'upload',
}

/**
 * Without `readStored` the item is a column of a table. A column gets no switch, no stored value
 * and no description, and its own children are ignored, so the recursion ends after one level.
 */
function buildField(item: SupervisionFormItem, dimensionCode: string, profile: FormProfile, readStored?: ReadStored): SupervisionFormField {
  const settings: SupervisionItemOptions = item.options ?? {}
  const isColumn = !readStored
  const kind = profile.kindOf(item.type ?? 'input')
  // A table can't be a column of another table.
  const rawType = isColumn && kind === 'detail' ? 'input' : kind
  const type = types[rawType] ?? 'input'
  const multiple = type === 'select' && profile.isMultiple(rawType, settings.multiple)
  const rectifyConfig = normalizeRectifyConfig(profile.judges && item.rectifyConfig)
  const standards = profile.judges ? extractItemStandardConfig(item, rawType === 'en-select', profile) : undefined
  const lastCheck = profile.recallsLastCheck ? item.latestCheckRecord : undefined
  // The rules get the kind derived from the type as sent, not from `rawType`, which the profile
  // may have changed.
  const logicKind = logicKindOf(item.type ?? '')
  const showSetting = !isColumn && rectifyConfig.judgeType === byInspector
  // In the form for a point, tables have no switch.
  const hasSwitch = showSetting && (type !== 'detail' || profile.recallsLastCheck)
  // The status of the latest check goes before the item's own status. Without a switch the status
  // stays undefined, so the field is neither a finding nor awaiting a check.
  const status = hasSwitch ? (normalizeDimensionStatus(item.latestCheckRecord) ?? normalizeDimensionStatus(item)) : undefined
  const isFinding = status === 'rectify'

  const field: SupervisionFormField = {
    id: String(item.code),
    dimensionCode,
    rawType,
    type,
    multiple,
    rectifyConfig,
    maxChoose: multiple ? choiceLimitOf(settings, profile) : undefined,
    label: item.title ?? '',
    disabled: Boolean(settings.disabled),
    required: Boolean(settings.required) && !settings.disabled,
    starred: Boolean(settings.required) && (profile.starsDisabled || !settings.disabled),
    placeholder: textOf(settings.placeholder),
    unit: textOf(settings.unit),
    optionsConfig: settings,
    options:
      type === 'select' ? applyStandardConfigToOptions(readOptions(settings, profile), standards, rawType === 'en-select', profile) : [],
    children: type === 'detail' ? itemsIn(item.children).map((column) => buildField(column, dimensionCode, profile)) : [],
    latestCheckValue: type === 'select' ? readChoice(tryParseJsonString(lastCheck?.fieldValue), multiple, profile) : [],
    showSetting,
    isFinding,
    awaitsCheck: status === 'review',
    startsSwitchedOn: profile.recallsLastCheck && isFinding,
    meta: { rawType: logicKind, multiple: profile.isMultipleInRules(logicKind, settings.multiple), dimensionCode },
    description: '',
    detail: '',
    value: '',
  }
  // toFieldValue receives the whole field, so type, options and `multiple` must be set before. The
  // value must in turn be set before describe, which looks up the standard by it.
  field.value = toFieldValue(field, readStored?.(item), profile)
  return profile.describesItems && !isColumn ? describe(field, item, standards) : field
}

/** Adds standard, description and detail to a field. Texts of the standard replace the item's own texts. */
function describe(field: SupervisionFormField, item: SupervisionFormItem, standards?: Members): SupervisionFormField {
  const [settings, own] = [field.optionsConfig, item as Members]
  // For an "en-select" no single standard is attached to the field; the standards went into its
  // options in buildField.
  const standard = field.rawType === 'en-select' ? undefined : standardOfItem(standards, field.value, field.id)
  return {
    ...field,
    standard,
    description: standard?.summary || textOf(settings.desc || settings.description || own.desc),
    detail: standard?.detail || textOf(settings.detail || settings.detailText || own.detail),
  }
}

/**
 * Zero or a negative limit means no limit, unless the profile limits strictly; then it becomes 1.
 * So -1 gives undefined or 1, and 3 stays 3.
 */
function choiceLimitOf(settings: SupervisionItemOptions, { limitsStrictly }: FormProfile): number | undefined {
  const limit = settingIn(settings, 'maxChoose')
  return limit === undefined || (limit <= 0 && !limitsStrictly) ? undefined : Math.max(1, limit)
}

function readOptions(settings: SupervisionItemOptions, { optionsIn, optionValueIn, optionsDescribe }: FormProfile): SupervisionOption[] {
  // The first member that is neither undefined nor null is used. An empty list counts as found, so
  // later names aren't tried.
  const sent = optionsIn.map((name) => settings[name]).find((options) => options !== undefined && options !== null)
  return flatten(
    listOf(tryParseJsonString(sent)).map((entry) => {
      // An entry that isn't a record has no members to read, so its value also serves as its
      // label.
      const option: Members = isRecord(entry) ? entry : {}
      const value = extractOptionValue(entry, optionValueIn)
      const label = textOf(option.label || option.text || option.name || option.title) || value
      const own = optionsDescribe
        ? { desc: textOf(option.desc || option.description), image: textOf(option.image || option.img) }
        : { desc: '', image: '' }
      // An option without a value is dropped, even if it has a label.
      return value ? [{ value, label, ...own }] : []
    }),
  )
}
