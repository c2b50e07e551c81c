import type { FormItemData } from '@/common/api/supervision'
import { formItemStatusNormal, formItemStatusRectify } from '@/common/api/supervisionCodes'
import { same } from '@/common/utils/copy'
import { writeAttachments } from './attachments'
import { emptyLogicFieldValue, isLogicVisible, type LogicVisibility } from './formLogic'
import type { Attachment, DetailRow, FieldValue, FormDimension, FormValues, SupervisionFormField } from './formModel'
import type { FormProfile } from './formProfiles'
import { isFieldNeedRectify } from './rectification'
import type { StatusWord } from './statusWords'
import { flatten, listOf, textOf } from './storedText'

/** Switch by which the inspector says in this visit that something must be put right. */
export interface RectifySwitch {
  isOn: boolean
  /** The user has turned the switch on at least once. The item is then sent even if it has no value. */
  wasOn: boolean
}

/** Contents of a form at a given moment. */
export interface FilledForm {
  values: FormValues
  switches: Record<string, RectifySwitch | undefined>
  visibility: LogicVisibility
}

export function isFieldEmptyValue(field: SupervisionFormField, value: FieldValue | undefined): boolean {
  if (field.type === 'detail')
    return !listOf<DetailRow>(value).some((row) => field.children.some((column) => !isFieldEmptyValue(column, row[column.id])))
  if (field.type === 'upload') return !listOf<Attachment>(value).some(({ url }) => url)
  if (field.type === 'rate') return !(Number(value) > 0)
  return Array.isArray(value) ? !value.length : !textOf(value).trim()
}

/**
 * Returns the message for the first required value that is missing. A required column needs a value in every row, also if the table
 * itself isn't required, but not in a read-only table.
 */
export function missingValue(
  fields: SupervisionFormField[],
  values: FormValues,
  { missingName, asksForTablesFirst }: FormProfile,
): string | undefined {
  for (const field of fields) {
    const rows = field.type === 'detail' && !field.disabled ? listOf<DetailRow>(values[field.id]) : []
    const column = rows
      .map((row) => field.children.find((other) => other.required && isFieldEmptyValue(other, row[other.id])))
      .find(Boolean)
    const isMissing = field.required && isFieldEmptyValue(field, values[field.id])
    if (column && !(isMissing && asksForTablesFirst)) return `${missingName(column, field)}必填`
    if (isMissing) return `${missingName(field)}必填`
  }
}

const statusOf = (needsRectify: boolean) => (needsRectify ? formItemStatusRectify : formItemStatusNormal)

/** Converts a value to the text that is sent. undefined: there is no value. */
export function serializeFieldValue(field: SupervisionFormField, value: FieldValue | undefined, profile: FormProfile): string | undefined {
  if (!profile.sendsEmpty && isFieldEmptyValue(field, value)) return undefined
  if (field.type === 'upload') return writeAttachments(value as Attachment[]) ?? '[]'
  if (field.type !== 'detail') return Array.isArray(value) ? JSON.stringify(value) : textOf(value).trim()
  const rows = (value as DetailRow[]).map((row) =>
    flatten(
      field.children.map((column): FormItemData[] => {
        const fieldValue = serializeFieldValue(column, row[column.id], profile)
        if (fieldValue === undefined) return []
        return [
          {
            formItemCode: column.id,
            fieldValue,
            status: profile.sendsEmpty ? undefined : statusOf(isFieldNeedRectify(column, row[column.id], false, profile)),
          },
        ]
      }),
    ),
  )
  return JSON.stringify(rows.filter((cells) => cells.length))
}

export const needsRectify = (
  field: SupervisionFormField,
  { values, switches }: Pick<FilledForm, 'values' | 'switches'>,
  profile: FormProfile,
) => isFieldNeedRectify(field, values[field.id], switches[field.id]?.isOn ?? field.startsSwitchedOn, profile)

/**
 * Returns the data to send for these fields. A hidden field is emptied on the server, whatever it holds here. A visible field without
 * a value is sent only if an inspector has marked a finding there, now or earlier, or if the profile sends empty fields.
 */
export function buildFormItemDataList(fields: SupervisionFormField[], form: FilledForm, profile: FormProfile): FormItemData[] {
  return flatten(
    fields.map((field): FormItemData[] => {
      const isVisible = isLogicVisible(form.visibility.visibleItemMap, field.id)
      const empty = emptyLogicFieldValue(field.meta)
      const fieldValue = isVisible
        ? (serializeFieldValue(field, form.values[field.id], profile) ??
          (form.switches[field.id]?.wasOn || field.isFinding || field.awaitsCheck ? empty : undefined))
        : empty
      if (fieldValue === undefined) return []
      return [
        {
          formItemCode: field.id,
          fieldValue,
          status: profile.judges ? statusOf(isVisible && needsRectify(field, form, profile)) : undefined,
        },
      ]
    }),
  )
}

/**
 * Returns the fields whose findings would be recorded as normal only because the user hasn't touched the switch. This includes
 * findings that were put right and wait for another check, until this visit has stored their dimension (`wasSent`).
 */
export const untouchedFindings = (
  fields: SupervisionFormField[],
  { switches, visibility }: FilledForm,
  wasSent: (dimensionCode: string) => boolean,
) =>
  fields.filter(
    ({ id, dimensionCode, isFinding, awaitsCheck, startsSwitchedOn }) =>
      (isFinding || (awaitsCheck && !wasSent(dimensionCode))) &&
      !startsSwitchedOn &&
      !switches[id] &&
      isLogicVisible(visibility.visibleItemMap, id),
  )

/**
 * Decides which switches are on at first, in a form that was loaded again. If a colleague has added or changed a finding, its switch
 * is on, so that it stays a finding unless this user turns the switch off. A switch that the earlier load had turned on is on again if
 * the finding is still there, or was put right and waits for another check.
 */
export function withNewFindings(fresh: FormDimension[], before: FormDimension[]): FormDimension[] {
  const known = flatten(before.map(({ fields }) => fields))
  const isNew = ({ id, value }: SupervisionFormField) =>
    known.some((field) => field.id === id && (field.startsSwitchedOn || !field.isFinding || !same(field.value, value)))
  const wasOn = ({ id }: SupervisionFormField) => known.some((field) => field.id === id && field.startsSwitchedOn)
  return fresh.map((dimension) => ({
    ...dimension,
    fields: dimension.fields.map((field) => ({
      ...field,
      startsSwitchedOn: (field.isFinding && isNew(field)) || (field.awaitsCheck && wasOn(field)),
    })),
  }))
}

/** Returns the state of a dimension while the user fills it in. `fields` are its visible fields. */
export function computeDimensionRuntimeStatus(
  fields: SupervisionFormField[],
  form: Pick<FilledForm, 'values' | 'switches'>,
  profile: FormProfile,
): StatusWord {
  const isEmpty = (field: SupervisionFormField) => isFieldEmptyValue(field, form.values[field.id])
  if (fields.every(isEmpty) || fields.some((field) => field.required && isEmpty(field))) return 'pending'
  return fields.some((field) => needsRectify(field, form, profile)) ? 'rectify' : 'normal'
}
