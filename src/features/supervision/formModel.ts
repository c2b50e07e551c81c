import type { StatusMembers, SupervisionItemOptions, SupervisionRectifyConfig, SupervisionStandard } from '@/common/api/supervision'
import type { UploadItem } from '@/common/utils/imageTools'
import type { LogicItemMeta } from './formLogic'

// A supervision form as the app fills it in: dimensions with their fields, and one map with the values of all of them.

export interface Attachment extends UploadItem {
  originName?: string
  md5?: string
}

/** A row of a table; its cells lie under the codes of their columns. */
export interface DetailRow {
  /** Rows move: nothing that ends later may go by their place. */
  _uuid: string
  [column: string]: FieldValue
}

/** A text, stars, chosen values, photos or files, or the rows of a table. */
export type FieldValue = string | number | string[] | Attachment[] | DetailRow[]
export type FormValues = Record<string, FieldValue>

export interface SupervisionOption {
  value: string
  label: string
  desc: string
  image: string
  standard?: Standard
}

/** A standard with all that is shown of it. */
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
  /** "en-select" are choices by pictures, with standards; "number" a number. */
  rawType: string
  type: FieldType
  /** Of a choice. */
  multiple: boolean
  /** The most options that may be chosen. */
  maxChoose?: number
  label: string
  disabled: boolean
  required: boolean
  /** It has its asterisk. */
  starred: boolean
  placeholder: string
  unit: string
  /** The server's settings. */
  optionsConfig: SupervisionItemOptions
  options: SupervisionOption[]
  /** The columns of a table. */
  children: SupervisionFormField[]
  /** What was chosen the last time. */
  latestCheckValue: string[]
  rectifyConfig: SupervisionRectifyConfig
  /** The inspector says whether something is to be put right. */
  showSetting: boolean
  /** What is stored was found by that switch. */
  isFinding: boolean
  /** Where that switch stands at first. */
  startsRectified: boolean
  /** What the display rules know of it. */
  meta: LogicItemMeta
  /** What stands below the title, with a standard behind it. */
  description: string
  detail: string
  standard?: Standard
  /** What is stored, or the value that a new form begins with. */
  value: FieldValue
}

export interface FormDimension extends StatusMembers {
  dimensionCode: string
  dimensionTitle: string
  /** As sent. */
  showTitle?: unknown
  fields: SupervisionFormField[]
}

export const isNumber = ({ rawType }: SupervisionFormField) => rawType === 'number'
/** Its options are cards with pictures. */
export const isPictureChoice = ({ rawType }: SupervisionFormField) => rawType === 'en-select'
