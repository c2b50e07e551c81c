import type { SupervisionRectifyConfig } from '@/common/api/supervision'
import type { SupervisionFormField } from './formModel'
import { extractOptionValue, optionValues } from './optionValues'
import { listOf, splitTexts, tryParseJsonString } from './storedText'

/** Settings in which the supervision forms differ. All profiles are based on `assetTask`. */
export interface FormProfile {
  // --- Reading a form from the server
  /** Returns the kind of an item, by its type on the server. */
  kindOf: (type: string) => string
  /** Tells whether several options may be chosen. `set`: the item's own setting `multiple`, if it has one. */
  isMultiple: (kind: string, set: unknown) => boolean
  /** Works like `isMultiple`, for the display rules. */
  isMultipleInRules: (kind: string, set: unknown) => boolean
  /** true: a dimension without `sortOrder` is sorted by its position in the list. false: it comes first. */
  dimensionsGoByPlace: boolean
  /** Names of the settings that may hold the options. The first name with a value counts. */
  optionsIn: string[]
  /** Names of the members that may hold an option's value. The first name with a value counts. */
  optionValueIn: string[]
  /** Reads descriptions and pictures from the options themselves. */
  optionsDescribe: boolean

  // --- Reading stored values
  /**
   * true: after a save, the server returns the form with the saved values. false: for a visit, the server may return the form with its
   * earlier values, or blank.
   */
  tellsSent: boolean
  /** A text is read as JSON if its first character is one of these characters. */
  jsonStarts: string
  /**
   * A single choice may be stored as a list. true: the first entry is the choice. false: the choice is all entries, joined by commas.
   */
  choosesFirst: boolean
  /**
   * true: a limit of 0 or null allows one choice, and stored choices beyond the limit are dropped. false: a limit of 0 or null is no
   * limit.
   */
  limitsStrictly: boolean
  /** Names of the members of a stored file that may hold its address. */
  fileAddressIn: string[]
  /** Reads a text that isn't JSON as addresses, separated by commas. */
  readsFileTexts: boolean

  // --- Questions to the user
  /** Tells whether the options are cards. Otherwise the user ticks the options. */
  showsCards: (field: SupervisionFormField) => boolean
  /** Shows the asterisk of a required field also on a read-only field. */
  starsDisabled: boolean
  hintOf: (field: SupervisionFormField, isCell: boolean) => string
  /** Returns the name of a missing value, for "…必填"; `table` is given for a column. */
  missingName: (field: SupervisionFormField, table?: SupervisionFormField) => string
  /** Filters numbers while the user types, and adjusts them to their limits when the user leaves the field. */
  adjustsNumbers: boolean
  /** Fills a new date field with the present time. */
  datesStartNow: boolean
  /** The option `showTime`, if set, decides whether the user chooses a time of day, whatever the pattern contains. */
  showTimeCounts: boolean
  /** Format of a time of day without a date. true: the field's own format, such as "HH:mm:ss". false: always "HH:mm". */
  hoursByPattern: boolean
  /** Finds the parts of a date's format that stand for numbers, such as "YYYY" or "mm". */
  dateParts: RegExp
  /** true: the user adds empty rows to a table. false: the user copies a row. */
  addsEmptyRows: boolean
  /** Reports an empty required table by its own name, not by the name of its first required column. */
  asksForTablesFirst: boolean
  /** Sends empty fields, too. The cells of tables are then sent without a status. */
  sendsEmpty: boolean
  /** Returns the maximum number of photos or files of a field. */
  fileLimit: (maxCount: number | undefined, isFile: boolean) => number
  /** Takes photos with the camera settings for supervision, such as the watermark. */
  photosInspect: boolean
  /** Refuses files that are larger than the field allows. */
  limitsFileSize: boolean
  /** Message if the user sends the form while photos are uploading. */
  uploadingText: string

  // --- Findings
  /** The form has findings, which must be put right. Each value is sent with a status that tells whether it is a finding. */
  judges: boolean
  /** Shows the choices of the last check, and turns on the switches of findings from that check. */
  recallsLastCheck: boolean
  /** Items have descriptions and standards of their own. In a choice by pictures, an option without a picture gets a placeholder. */
  describesItems: boolean
  /** Returns the values of the options that count as findings if the inspector chooses them. */
  rectifyingValues: (config: SupervisionRectifyConfig, isMultiple: boolean, profile: FormProfile) => string[]
}

const normalKind = (type: string) => type.toLowerCase().replace(/_/g, '-')
export { normalKind as logicKindOf }

const isMultipleInRules = (kind: string, set: unknown) =>
  kind === 'checkbox' || (kind === 'select' ? set === true : kind === 'en-select' && set !== false)
const onlyBoxes = (kind: string) => kind === 'checkbox'

const hints: Record<string, string> = { textarea: '请填写现场情况', datetime: '请选择', upload: '文件上传' }
const requests: Record<string, string> = { select: '请选择', upload: '请上传', rate: '请评分' }

/** Profile for a visit to an asset, dimension by dimension. */
export const assetTask: FormProfile = {
  kindOf: normalKind,
  isMultiple: (kind, set) => (kind === 'en-select' ? set !== false : typeof set === 'boolean' ? set : kind === 'checkbox'),
  isMultipleInRules,
  dimensionsGoByPlace: true,
  optionsIn: ['options', 'list', 'items', 'data', 'optionList', 'enumOptions', 'enumList'],
  optionValueIn: ['value', 'code', 'id', 'key'],
  optionsDescribe: true,

  tellsSent: false,
  jsonStarts: '[{"',
  choosesFirst: true,
  limitsStrictly: true,
  fileAddressIn: ['url'],
  readsFileTexts: false,

  showsCards: () => true,
  starsDisabled: false,
  hintOf: ({ type, placeholder }) => (type !== 'upload' && placeholder) || hints[type] || '请输入',
  missingName: ({ label, type }, table) => label || (table ? '该项' : (requests[type] ?? '请填写')),
  adjustsNumbers: true,
  datesStartNow: false,
  showTimeCounts: false,
  hoursByPattern: false,
  dateParts: /YYYY|MM|DD|HH|mm|ss/g,
  addsEmptyRows: false,
  asksForTablesFirst: false,
  sendsEmpty: false,
  fileLimit: (maxCount) => (maxCount && maxCount > 0 ? maxCount : 6),
  photosInspect: true,
  limitsFileSize: true,
  uploadingText: '有图片上传中，请稍候',

  judges: true,
  recallsLastCheck: true,
  describesItems: false,
  rectifyingValues: ({ autoOptionValues: values }, _isMultiple, profile) =>
    typeof values === 'string' ? splitTexts(values) : optionValues(listOf(values), profile.optionValueIn),
}

const itemName: FormProfile['missingName'] = ({ label }, table) => label || table?.label || '该项'

/** Profile for a visit to a point, with all dimensions on one screen. */
export const pointTask: FormProfile = {
  ...assetTask,
  isMultiple: isMultipleInRules,
  optionValueIn: ['value', 'id', 'code', 'key', 'name', 'title'],
  optionsDescribe: false,

  jsonStarts: '[{',
  choosesFirst: false,
  limitsStrictly: false,
  fileAddressIn: ['url', 'path', 'tempFilePath'],

  showsCards: ({ rawType }) => rawType === 'en-select',
  starsDisabled: true,
  missingName: itemName,

  recallsLastCheck: false,
  describesItems: true,
  rectifyingValues({ autoOptionValue, autoOptionValues }, isMultiple, { optionValueIn, jsonStarts }) {
    const parsed = tryParseJsonString(autoOptionValues, jsonStarts)
    const several = typeof parsed === 'string' ? splitTexts(parsed) : optionValues(listOf(parsed), optionValueIn)
    const one = [extractOptionValue(autoOptionValue, optionValueIn)].filter(Boolean)
    const [first, second] = isMultiple ? [several, one] : [one, several]
    return first.length ? first : second
  },
}

/** Stands for "no limit": uploaders need a number. */
const noLimit = 999

const plainKinds = ['input', 'textarea', 'number', 'radio', 'checkbox', 'datetime', 'rate', 'image', 'file', 'detail']

/** Profile for the form that describes an asset. This form has no findings. */
export const assetForm: FormProfile = {
  ...pointTask,
  kindOf: (type) => (plainKinds.includes(type) ? type : 'input'),
  isMultiple: onlyBoxes,
  isMultipleInRules: onlyBoxes,
  dimensionsGoByPlace: false,
  optionsIn: ['options'],
  optionValueIn: ['value'],

  tellsSent: true,
  jsonStarts: '[{"',
  fileAddressIn: ['url'],
  readsFileTexts: true,

  showsCards: () => false,
  starsDisabled: false,
  hintOf({ type, placeholder }, isCell) {
    if (type === 'datetime' && !isCell) return '请选择'
    return placeholder.trim() || ({ datetime: '请选择日期时间', upload: '上传文件' } as Record<string, string>)[type] || '请输入'
  },
  adjustsNumbers: false,
  fileLimit: (maxCount, isFile) => (maxCount === undefined ? 5 : maxCount > 0 || (isFile && maxCount === 0) ? maxCount : noLimit),
  limitsFileSize: false,
  uploadingText: '有文件上传中，请稍候',

  judges: false,
  describesItems: false,
}

const reportKinds = ['textarea', 'datetime', 'detail', 'image', 'number']

/** Profile for a report on a project. */
export const reportForm: FormProfile = {
  ...assetForm,
  kindOf: (type) => (reportKinds.includes(normalKind(type)) ? normalKind(type) : 'input'),

  jsonStarts: '[{',
  readsFileTexts: false,

  hintOf: ({ type, placeholder }) => placeholder || (type === 'datetime' ? '请选择' : '请输入'),
  missingName: ({ label, type }) => label || (type === 'detail' ? '明细' : '该项'),
  adjustsNumbers: true,
  datesStartNow: true,
  showTimeCounts: true,
  hoursByPattern: true,
  dateParts: /YYYY|YY|MM?|DD?|HH?|mm?|ss?/g,
  addsEmptyRows: true,
  asksForTablesFirst: true,
  sendsEmpty: true,
  fileLimit: assetTask.fileLimit,
  photosInspect: false,
  uploadingText: '图片上传中，请稍后',
}
