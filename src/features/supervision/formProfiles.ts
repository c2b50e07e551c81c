import type { SupervisionRectifyConfig } from '@/common/api/supervision'
import type { SupervisionFormField } from './formModel'
import { extractOptionValue, optionValues } from './optionValues'
import { listOf, splitTexts, tryParseJsonString } from './storedText'

/** How the forms differ; all else is the same for each. `assetTask` is the common one. */
export interface FormProfile {
  // --- What the server means
  /** The kind of an item, by its type as sent. */
  kindOf: (type: string) => string
  /** Whether several options may be chosen; `set` is the item's option `multiple`. */
  isMultiple: (kind: string, set: unknown) => boolean
  /** The same as the display rules see it. */
  isMultipleInRules: (kind: string, set: unknown) => boolean
  /** A dimension without a number of its own goes by its place; otherwise it comes first. */
  dimensionsGoByPlace: boolean
  /** Settings that may hold the options; the first one counts. */
  optionsIn: string[]
  /** Members of a record that may hold an option's value; the first one counts. */
  optionValueIn: string[]
  /** Options bring descriptions and pictures of their own. */
  optionsDescribe: boolean

  // --- What was stored
  /** A form that is loaded again tells what was sent from it. That of a visit may come as it was before, or blank. */
  tellsSent: boolean
  /** A text that begins with one of these is read as JSON. */
  jsonStarts: string
  /** A list stored for a single choice: its first entry counts; otherwise all, parted by commas. */
  choosesFirst: boolean
  /** No limit for choices means one, and what was stored beyond the limit is cut. Otherwise it means none. */
  limitsStrictly: boolean
  /** Members of a stored file that may hold its address. */
  fileAddressIn: string[]
  /** A text that is no JSON holds addresses, parted by commas. */
  readsFileTexts: boolean

  // --- What is asked
  /** Whether options are cards; otherwise they are ticked. */
  showsCards: (field: SupervisionFormField) => boolean
  /** Also a field that can't be filled in has the asterisk of a required one. */
  starsDisabled: boolean
  hintOf: (field: SupervisionFormField, isCell: boolean) => string
  /** What is missing, for "…必填"; `table` is given for a column. */
  missingName: (field: SupervisionFormField, table?: SupervisionFormField) => string
  /** Numbers are filtered while they are typed, and adjusted to their limits as their field is left. */
  adjustsNumbers: boolean
  /** A new date or time is the present one. */
  datesStartNow: boolean
  /** Whether a time is chosen says the option `showTime` where it is set, whatever the pattern names. */
  showTimeCounts: boolean
  /** Where there is no date, the time of day is written by the pattern, too; otherwise always as 09:07. */
  hoursByPattern: boolean
  /** The parts that the pattern of a date may name. */
  dateParts: RegExp
  /** A table gets empty rows; otherwise a row is copied. */
  addsEmptyRows: boolean
  /** A table without any answer is missing as a whole, before its columns are. */
  asksForTablesFirst: boolean
  /** What has no answer is sent, too, and cells go without a status. */
  sendsEmpty: boolean
  /** The most photos or files of a field. */
  fileLimit: (maxCount: number | undefined, isFile: boolean) => number
  /** Photos are taken as those of an inspection, with its watermark. */
  photosInspect: boolean
  /** Files that are larger than the field allows are refused. */
  limitsFileSize: boolean
  /** Said when a form is to be sent while photos are on their way. */
  uploadingText: string

  // --- What was found
  /** Answers may call for something to be put right, and each has a status. */
  judges: boolean
  /** Shows what was chosen the last time, and begins with what was to be put right then. */
  recallsLastCheck: boolean
  /** Items have descriptions and standards of their own; every card has a picture. */
  describesItems: boolean
  /** The options that call for something to be put right. */
  rectifyingValues: (config: SupervisionRectifyConfig, isMultiple: boolean, profile: FormProfile) => string[]
}

const normalKind = (type: string) => type.toLowerCase().replace(/_/g, '-')
export { normalKind as logicKindOf }

const isMultipleInRules = (kind: string, set: unknown) =>
  kind === 'checkbox' || (kind === 'select' ? set === true : kind === 'en-select' && set !== false)
const onlyBoxes = (kind: string) => kind === 'checkbox'

const hints: Record<string, string> = { textarea: '请填写现场情况', datetime: '请选择', upload: '文件上传' }
const requests: Record<string, string> = { select: '请选择', upload: '请上传', rate: '请评分' }

/** The task of an asset, dimension by dimension. */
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

/** The task of a point: all dimensions on one screen. */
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

/** More than anybody would attach; uploaders count with it. */
const noLimit = 999

const plainKinds = ['input', 'textarea', 'number', 'radio', 'checkbox', 'datetime', 'rate', 'image', 'file', 'detail']

/** What an asset is: nothing is judged. */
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
  fileLimit: (maxCount, isFile) => (maxCount === undefined ? 5 : maxCount > 0 || isFile ? maxCount : noLimit),
  limitsFileSize: false,
  uploadingText: '有文件上传中，请稍候',

  judges: false,
  describesItems: false,
}

const reportKinds = ['textarea', 'datetime', 'detail', 'image', 'number']

/** A report on a project. */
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
