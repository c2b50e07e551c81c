import type { StatusMembers, SupervisionItemOptions, SupervisionRectifyConfig, SupervisionStandard } from '@/common/api/supervision'
import type { UploadItem } from '@/common/utils/imageTools'
import type { LogicItemMeta } from './formLogic'

// Types of a supervision form in the app: dimensions with their fields, and a map with the values of all fields.

export interface Attachment extends UploadItem {
  originName?: string
  md5?: string
}

/** Row of a table, with its cells under the codes of the columns. */
export interface DetailRow {
  /** Id of the row. Rows move, so work that ends later, such as an upload, must find its row by this id and not by position. */
  _uuid: string
  [column: string]: FieldValue
}

/** Value of a field: a text, stars, chosen values, photos or files, or the rows of a table. */
export type FieldValue = string | number | string[] | Attachment[] | DetailRow[]
export type FormValues = Record<string, FieldValue>

export interface SupervisionOption {
  value: string
  label: string
  desc: string
  image: string
  standard?: Standard
}

/** Standard with the texts and pictures to show. */
export interface Standard extends SupervisionStandard {
  summary: string
  detail: string
  images: string[]
}

export type FieldType = 'select' | 'input' | 'textarea' | 'datetime' | 'rate' | 'upload' | 'detail'

/** An item of the form, or a column of a table. */
export interface SupervisionFormField {
  id: string
  dimensionCode: string
  /** Kind of the item, such as "number". "en-select" is a choice by pictures, with standards. */
  rawType: string
  type: FieldType
  /** Several options may be chosen. */
  multiple: boolean
  maxChoose?: number
  label: string
  disabled: boolean
  required: boolean
  /** Shows the asterisk of a required field. */
  starred: boolean
  placeholder: string
  unit: string
  /** Settings of the item on the server. */
  optionsConfig: SupervisionItemOptions
  options: SupervisionOption[]
  /** Columns of a table. */
  children: SupervisionFormField[]
  /** Options chosen in the last check. */
  latestCheckValue: string[]
  rectifyConfig: SupervisionRectifyConfig
  /** Shows the switch by which the inspector says that something must be put right. */
  showSetting: boolean
  /** The stored result is a finding that an inspector has marked with the switch. */
  isFinding: boolean
  /** A finding that an inspector had marked with the switch was put right, and waits for another check. */
  awaitsCheck: boolean
  /** The switch is on at first. */
  startsSwitchedOn: boolean
  /** Properties that the display rules need. */
  meta: LogicItemMeta
  /** Text below the title. A tap on the text opens the standard. */
  description: string
  detail: string
  standard?: Standard
  /** Stored value, or the initial value of a new field. */
  value: FieldValue
}

export interface FormDimension extends StatusMembers {
  dimensionCode: string
  dimensionTitle: string
  /** Tells whether to show the title, as the server sent it. If it is missing, some pages show the title and others don't. */
  showTitle?: unknown
  fields: SupervisionFormField[]
}

export const isNumber = ({ rawType }: SupervisionFormField) => rawType === 'number'
export const isPictureChoice = ({ rawType }: SupervisionFormField) => rawType === 'en-select'
