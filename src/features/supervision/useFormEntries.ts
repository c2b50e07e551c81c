import { shallowReactive } from 'vue'
import { copy } from '@/common/utils/copy'
import { toast } from '@/runtime'
import type { Attachment, DetailRow, FieldValue, FormDimension, FormValues, SupervisionFormField } from './formModel'
import type { FormProfile } from './formProfiles'
import type { RectifySwitch } from './formValues'
import { formatNumberInput, normalizeNumberValue } from './numbers'
import { listOf } from './storedText'
import { createDetailRow, minRowsOf } from './storedValues'

/** A field, or the cell of a table. `row` is the `_uuid` of the row, which may have moved or gone. */
export interface FieldPlace {
  field: SupervisionFormField
  table?: SupervisionFormField
  row?: string
}

/** Holds the values of a form. Values are replaced, never changed in place, so that only components that show them are drawn again. */
export function useFormEntries(profile: FormProfile) {
  const values = shallowReactive<FormValues>({})
  const switches = shallowReactive<Record<string, RectifySwitch | undefined>>({})

  function fill(dimensions: FormDimension[]) {
    for (const { fields } of dimensions) {
      for (const { id, value } of fields) {
        values[id] = value
        switches[id] = undefined
      }
    }
  }

  const rowsOf = (table: SupervisionFormField) => listOf<DetailRow>(values[table.id])

  /** Returns the value of a field or cell. undefined: the row has gone. */
  const valueAt = ({ field, table, row }: FieldPlace): FieldValue | undefined =>
    table ? rowsOf(table).find(({ _uuid }) => _uuid === row)?.[field.id] : values[field.id]

  function setValue(place: FieldPlace, value: FieldValue) {
    const { field, table, row } = place
    if (valueAt(place) === undefined) return
    values[(table ?? field).id] = table
      ? rowsOf(table).map((other) => (other._uuid === row ? { ...other, [field.id]: value } : other))
      : value
  }

  /** Handles a tap on an option. If several options may be chosen, a second tap undoes the choice. */
  function choose(place: FieldPlace, option: string) {
    const { multiple, maxChoose = Infinity } = place.field
    const chosen = valueAt(place)
    if (!multiple || !Array.isArray(chosen)) return setValue(place, option)
    const others = (chosen as string[]).filter((value) => value !== option)
    const isNew = others.length === chosen.length
    if (isNew && chosen.length >= maxChoose) void toast(`最多选择${maxChoose}项`)
    else setValue(place, isNew ? [...others, option] : others)
  }

  // --- Numbers

  /** Functions that adjust the typed numbers, one for each field or cell. */
  const typed = new Map<string, () => void>()

  /** Returns the part of a typed text that the field keeps. */
  const accepted = ({ optionsConfig }: SupervisionFormField, text: string) =>
    profile.adjustsNumbers ? formatNumberInput(text, optionsConfig) : text

  function typeNumber(place: FieldPlace, text: string) {
    setValue(place, text)
    if (!profile.adjustsNumbers) return
    typed.set([place.table?.id, place.row, place.field.id].join(), () => {
      const number = normalizeNumberValue(valueAt(place), place.field.optionsConfig)
      if (number !== valueAt(place)) setValue(place, number)
    })
  }

  /** Adjusts all typed numbers. Call this before the values of the form are used. */
  function settleNumbers() {
    typed.forEach((adjust) => adjust())
    typed.clear()
  }

  // --- Rows of tables

  const canAddRow = ({ disabled, optionsConfig }: SupervisionFormField) => !disabled && optionsConfig.allowAdd !== false
  const canDeleteRow = (table: SupervisionFormField) =>
    !table.disabled && table.optionsConfig.allowDelete !== false && rowsOf(table).length > minRowsOf(table)

  function addRow(table: SupervisionFormField) {
    values[table.id] = [...rowsOf(table), createDetailRow(table, profile)]
  }

  /** Inserts a copy of a row below the row. Photos that are still uploading stay in the original row only. */
  function copyRow(table: SupervisionFormField, row: DetailRow) {
    const { _uuid } = createDetailRow(table, profile)
    const double: DetailRow = { ...copy(row), _uuid }
    for (const { id, type } of table.children) {
      if (type === 'upload') double[id] = listOf<Attachment>(double[id]).filter(({ status }) => status !== 'uploading')
    }
    const rows = rowsOf(table)
    const place = rows.findIndex((other) => other._uuid === row._uuid) + 1
    values[table.id] = [...rows.slice(0, place), double, ...rows.slice(place)]
  }

  function deleteRow(table: SupervisionFormField, { _uuid }: DetailRow) {
    values[table.id] = rowsOf(table).filter((row) => row._uuid !== _uuid)
  }

  // --- Findings

  const isSwitchedOn = ({ id, startsSwitchedOn }: SupervisionFormField) => switches[id]?.isOn ?? startsSwitchedOn

  function toggleManualRectify(field: SupervisionFormField) {
    const isOn = !isSwitchedOn(field)
    switches[field.id] = { isOn, wasOn: isOn || Boolean(switches[field.id]?.wasOn) }
  }

  return {
    values,
    switches,
    fill,
    valueAt,
    setValue,
    choose,
    accepted,
    typeNumber,
    settleNumbers,
    canAddRow,
    canDeleteRow,
    addRow,
    copyRow,
    deleteRow,
    isSwitchedOn,
    toggleManualRectify,
  }
}

export type FormEntries = ReturnType<typeof useFormEntries>
