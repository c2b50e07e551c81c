// Supervision: assets and points, the forms for them, the results, and the reports. Assets belong to groups, and groups to categories.
// Property supervision has points instead of assets; requests name the plan of a point as `cycleCode`. These types mostly have the
// usual names of fields. `features/supervision` also reads the names that some servers use instead.
import { requestClient } from '@/common/utils/request'
import type { formItemStatusNormal, formItemStatusRectify } from './supervisionCodes'

type Code = string | number

// --- What is supervised

export const supervisionCategoryTreePath = '/eval/supervision/category/tree'
export const supervisionItemListPath = '/eval/supervision/item/list'
export const supervisionItemProcessPath = '/eval/supervision/item/process'
export const supervisionItemDelPath = '/eval/supervision/item/del'
export const supervisionItemFormsListPath = '/eval/supervision/item/forms/list'

export interface SupervisionCategory {
  code: string
  categoryTitle?: string
}

/** An asset group, an asset or a point. */
export interface SupervisionItem {
  code: string
  title: string
  categoryCode?: string
  /** Code of the form for the supervision. An item without a form can't be supervised yet. */
  formCode?: string
  description?: string
  notResultNum?: number
  normallyNum?: number
  needRectifyNum?: number
  recheckNum?: number
  lastSupervisionTime?: string
}

export interface SupervisionStatusFilter {
  /** Sent back in `statusList` to list only the items in this state. */
  statusValue: Code
  statusName: string
  count?: number
}

export interface SupervisionItemQuery {
  projectCode: string
  /** Code of the asset group whose assets are listed. Empty: the groups themselves are listed, or the points. */
  parentCode: string
  /** Empty: all. */
  categoryCode: string
  statusList: Code[]
  /** Part of the name. */
  title: string
  cycleCode: string
}

export interface SupervisionProgress {
  totalCount?: number
  unhandledCount?: number
  needRectifyCount?: number
  recheckCount?: number
}

/** A form to choose. */
export interface SupervisionFormEntry {
  code?: string
  title?: string
}

export const fetchSupervisionCategoryTree = (body: { projectCode: string; timeCycleCode: string; level: 1; type: 2 }) =>
  requestClient.post<SupervisionCategory[] | null>(supervisionCategoryTreePath, body)
/** All at once: there are no pages. */
export const listSupervisionItems = (body: SupervisionItemQuery) =>
  requestClient.post<{ itemList?: SupervisionItem[] | null; statusList?: SupervisionStatusFilter[] | null }>(supervisionItemListPath, body)
export const getSupervisionItemProcess = (query: { itemCode: string; cycleCode?: string }) =>
  requestClient.get<SupervisionProgress | null>(supervisionItemProcessPath, query)
export const deleteSupervisionItem = (itemCode: string) => requestClient.post(supervisionItemDelPath, { itemCode })
/** `formType`: 1 forms for the supervision of an asset, 2 forms that describe an asset. `itemCode` is the code of the asset group. */
export const listSupervisionItemForms = (query: { formType: 1 | 2; itemCode: string }) =>
  requestClient.get<SupervisionFormEntry[] | null>(supervisionItemFormsListPath, query)

// --- Forms

export const supervisionFormTicketPath = '/eval/supervision/form/ticket'
export const supervisionFormLogicListPath = '/eval/supervision/form/logic/list'
export const supervisionFormSubmitPath = '/eval/supervision/form/submit'
export const supervisionItemFormSubmitPath = '/eval/supervision/item/form/submit'

/**
 * State of a record. The first field that has a value counts; the number 0 counts as missing. Codes: "0" and 1 not checked, 2 in
 * order, 3 to be put right, 4 to be checked again.
 */
export interface StatusMembers {
  status?: Code | null
  statusKey?: Code | null
  statusValue?: Code | null
  resultStatus?: Code | null
  checkStatus?: Code | null
}

/** Description of an item that is in order. The inspector compares the item with this description. */
export interface SupervisionStandard {
  summary?: string | null
  detail?: string | null
  coverImage?: string | null
  images?: (string | { url?: string; path?: string })[] | null
  /** Code of the option or item to which the standard belongs. */
  relateCode?: Code
  relateTitle?: string | null
}

export interface RectifyCondition {
  /** "<", ">", "<=", ">=" or "=="; none means "<". */
  op?: string | null
  value?: Code | null
}

/** Rules that tell which answers require a rectification. */
export interface SupervisionRectifyConfig {
  /** 1 no rectification is ever required, 2 the inspector decides, 3 these rules decide. */
  judgeType?: Code | null
  autoOptionValue?: unknown
  autoOptionValues?: unknown
  conditionGroups?: { conditions?: (RectifyCondition | null)[] | null }[] | null
  /** Some of these rules, nested. A nested rule takes precedence, also a nested `judgeType`. */
  config?: Omit<SupervisionRectifyConfig, 'config'> | null
}

/** Settings of a form item. Any of them may be missing, and numbers may arrive as text. */
export interface SupervisionItemOptions {
  required?: unknown
  disabled?: unknown
  placeholder?: string | null
  unit?: string | null
  multiple?: unknown
  maxChoose?: Code | null
  maxCount?: Code | null
  /** In bytes. */
  maxSize?: Code | null
  /** Endings of files. */
  accept?: unknown
  minRows?: Code | null
  allowAdd?: unknown
  allowDelete?: unknown
  format?: string | null
  showDate?: unknown
  showTime?: unknown
  min?: Code | null
  max?: Code | null
  step?: Code | null
  precision?: Code | null
  allowHalf?: unknown
  /** Second code of the item. A stored value may contain this code instead of `code`. */
  key?: Code | null
  /** More than 1: the options stand side by side. */
  rowNum?: Code | null
  options?: unknown
  [other: string]: unknown
}

export interface SupervisionFormItem extends StatusMembers {
  code?: Code
  title?: string | null
  /** "input", "textarea", "number", "radio", "checkbox", "select", "en-select", "datetime", "rate", "image", "file" or "detail". */
  type?: string | null
  sortOrder?: Code | null
  options?: SupervisionItemOptions | null
  /** Stored value. If `value` is missing, `fieldValue` holds it. */
  value?: unknown
  fieldValue?: unknown
  /** Result of the last visit. */
  latestCheckRecord?: (StatusMembers & { fieldValue?: unknown }) | null
  standardConfig?: unknown
  rectifyConfig?: SupervisionRectifyConfig | null
  /** The columns of a table. */
  children?: SupervisionFormItem[] | null
  dimensionCode?: string
}

export interface SupervisionDimension extends StatusMembers {
  dimensionCode?: Code
  code?: Code
  dimensionTitle?: string | null
  title?: string | null
  name?: string | null
  showTitle?: unknown
  sortOrder?: Code | null
  formItemList?: SupervisionFormItem[] | null
}

export interface SupervisionFormTicket {
  code?: Code
  dimensionFormItemList?: SupervisionDimension[] | null
  /** Standards by the code of their dimension. */
  relateStandardList?: Record<string, SupervisionStandard[] | null> | null
}

export interface FormLogicExpression {
  relateCode?: Code
  condition?: string | null
  valueList?: Code[] | null
}

export interface FormLogicGroup {
  condition?: string | null
  logicExpression?: FormLogicExpression[] | null
  logicExpressionGroup?: FormLogicGroup[] | null
}

/** Shows or hides a dimension or an item; `supervisionCodes` tells the codes. */
export interface FormLogicRule {
  targetType?: Code
  targetAction?: string
  targetCode?: Code
  /** Only the first group counts. */
  logicExpressionGroupList?: FormLogicGroup[] | null
}

export interface FormItemData {
  formItemCode: string
  fieldValue: string
  status?: typeof formItemStatusNormal | typeof formItemStatusRectify
}

export interface DimensionFormData {
  dimensionCode: string
  formItemDataList: FormItemData[]
}

/** Entries of a visit in one dimension of the form. */
export interface SupervisionFormSubmit extends DimensionFormData {
  itemCode: string
  projectCode: string
  formCode: Code
  cycleCode: ''
  /** Code of the visit. Missing until the first response of the visit has named the code. */
  batchCode?: string
}

/** Entries in all dimensions of a form, sent in one request. */
export interface SupervisionItemFormSubmit {
  projectCode: string
  formCode: Code
  cycleCode: string
  dimensionFormDataList: DimensionFormData[]
  /** Left out for a new asset. */
  itemCode?: string
  /** Code of the form for the supervision of the asset. */
  supervisionFormCode?: string
}

/**
 * `type`: 1 the form for the supervision of an asset or point, 2 the form that describes an asset. For 2, `itemCode` is the code of
 * the asset group.
 */
export const fetchSupervisionFormTicket = (body: {
  projectCode: string
  type: 1 | 2
  itemCode: string
  cycleCode: string
  formCode: string
}) => requestClient.post<SupervisionFormTicket | null>(supervisionFormTicketPath, body)
export const listSupervisionFormLogic = (formCode: string) =>
  requestClient.get<FormLogicRule[] | null>(supervisionFormLogicListPath, { formCode })
/** Returns the code of the visit: alone or in a record. */
export const submitSupervisionForm = (body: SupervisionFormSubmit) =>
  requestClient.post<{ batchCode?: Code | null } | Code | null>(supervisionFormSubmitPath, body)
export const submitSupervisionItemForm = (body: SupervisionItemFormSubmit) => requestClient.post(supervisionItemFormSubmitPath, body)

// --- What was found

export const supervisionItemResultsPath = '/eval/supervision/item/results'
export const supervisionDimensionResultListPath = '/eval/supervision/dimension/result/list'
export const supervisionDimensionDetailPath = '/eval/supervision/dimension/detail'
export const supervisionRecordsPath = '/eval/supervision/records'
export const supervisionDetailDatePath = '/eval/supervision/detail/date'

/** The stored value of an item. */
export interface FormItemResult {
  formItemCode: string
  formItemTitle?: string
  formItemType?: string
  /** Some replies use this name for `formItemType`. */
  type?: string
  fieldValueParsed?: unknown
  fieldValue?: unknown
  /** The value as text, worded by the server. */
  fieldValueDisplay?: unknown
  status?: Code | Code[]
  statusList?: Code[]
  statusArray?: Code[]
  statusText?: string
  statusTextList?: string[]
  statusTextArray?: string[]
  options?: SupervisionItemOptions | null
  /** The rows of a table, each a list of values. */
  children?: FormItemResult[][] | SupervisionFormItem[] | null
  sortOrder?: number
  lastUpdateTime?: string
  /** Code of the result. Only present in the detail of a record. */
  resultCode?: string
}

/**
 * Stored data of an asset. Lists may come as JSON text, and under other names: `readSavedAsset` in `features/supervision` finds them.
 */
export interface SupervisionAssetResult {
  /** Code of the form that describes the asset. */
  formCode?: string
  code?: string
  supervisionFormCode?: string
  formResultList?: { formItemResults?: FormItemResult[] }[] | string | null
  dimensionFormDataList?: { dimensionCode?: string; formItemDataList?: FormItemResult[] }[] | string | null
  [other: string]: unknown
}

export interface SupervisionDimensionResult {
  dimensionCode: string
  dimensionTitle: string
  sortOrder?: number
  /** The dimension has been filled in. */
  isSupervision?: boolean
  fieldValueDisplay?: string
  totalStatus?: (Code | { status?: Code; value?: Code; code?: Code; id?: Code })[]
}

export interface SupervisionDimensionDetail {
  dimensionCode: string
  dimensionTitle: string
  totalStatus?: Code[]
  totalStatusText?: string[]
  formItemResults: FormItemResult[]
  lastUpdateTime?: string
}

/** Visit to an asset or point. */
export interface SupervisionRecord {
  date: string
  weekDay?: string
  batchCode: string
  operNameList?: string[]
  dimensionRecords?: { sort?: number; dimensionTitle: string; statusList?: Code[]; statusTextList?: string[] }[]
}

export interface SupervisionRecordDetail {
  supervisionDate?: string
  /** Some replies use this name for `supervisionDate`. */
  date?: string
  operNameList?: string[]
  dimensionDetails?: {
    dimensionCode: string
    dimensionTitle: string
    sort?: number
    statusList?: Code[]
    statusTextList?: string[]
    lastUpdateTime?: string
    formItemResults?: FormItemResult[]
  }[]
}

/** Returns the entries in the form that describes the asset. */
export const getSupervisionItemResults = (itemCode: string) =>
  requestClient.get<SupervisionAssetResult | null>(supervisionItemResultsPath, { itemCode, type: 2 })
export const listSupervisionDimensionResults = (body: { itemCode: string; cycleCode?: string }) =>
  requestClient.post<SupervisionDimensionResult[] | null>(supervisionDimensionResultListPath, body)
export const getSupervisionDimensionDetail = (dimensionCode: string) =>
  requestClient.get<SupervisionDimensionDetail | null>(supervisionDimensionDetailPath, { dimensionCode })
export const listSupervisionRecords = (body: { itemCode: string; cycleCode?: string }) =>
  requestClient.post<SupervisionRecord[] | null>(supervisionRecordsPath, body)
export const getSupervisionDetailByDate = (query: { itemCode: string; batchCode: string }) =>
  requestClient.get<SupervisionRecordDetail | null>(supervisionDetailDatePath, query)

// --- Reports

export const supervisionReportPagePath = '/eval/supervision/report/page'
export const supervisionReportFormGetPath = '/eval/supervision/report/form/get'
export const supervisionReportCreatePath = '/eval/supervision/report/create'
export const supervisionReportContentPath = '/eval/supervision/report/content'
export const supervisionReportEditPath = '/eval/supervision/report/edit'
export const supervisionReportDeletePath = '/eval/supervision/report/delete'

/** A field of a report. `formCode` is the code of the field, not of a form. */
export interface SupervisionReportItem extends Omit<SupervisionFormItem, 'children'> {
  formCode?: Code
  children?: SupervisionReportItem[] | null
}

export interface SupervisionReportDimension {
  dimensionCode: string
  dimensionTitle?: string
  showTitle?: boolean
  sortOrder?: number
  reportCode?: string
  formItemList?: SupervisionReportItem[] | null
}

/** The dimensions alone, or a record that holds them. */
export type SupervisionReportForm =
  SupervisionReportDimension[] | { reportCode?: string; dimensionList?: SupervisionReportDimension[] | null }

/** Value of a field in a report, with the field itself, so that the report can be edited. */
export interface SupervisionReportResult extends Omit<FormItemResult, 'formItemCode' | 'children'> {
  formItemCode?: string
  formCode?: Code
  title?: string | null
  dimensionCode?: string
  /** The rows of a table. */
  children?: SupervisionReportResult[][] | null
}

export interface SupervisionReport {
  code: string
  /** The content of a report uses this name for `code`. */
  reportCode?: string
  projectCode?: string
  title?: string
  /** 1 daily report, 3 monthly report. */
  reportType?: number
  reportTypeName?: string
  startTime?: string
  endTime?: string
  createDate?: string
  createUserName?: string
  /** Time of the last change. */
  doneDate?: string
  dimensionList?: { code: string; title?: string; showTitle?: boolean; sortOrder?: number; resultItemList?: SupervisionReportResult[] }[]
  /** Old reports have this list instead of dimensions. */
  resultList?: SupervisionReportResult[]
}

export interface SupervisionReportSubmit {
  projectCode: string
  reportCode: string
  startDate: string
  endDate: string
  dimensionResultList: DimensionFormData[]
}

export interface SupervisionReportQuery {
  projectCode: string
  reportType: number
  keyword: ''
  pageNo: number
  pageSize: 30
  startNum: number
}

/** A list of reports, or a record that contains the list. */
export type SupervisionReportPage =
  | SupervisionReport[]
  | {
      data?: SupervisionReport[] | null
      /** Some servers use this name for `data`. */
      records?: SupervisionReport[] | null
      list?: SupervisionReport[] | null
      totalPage?: Code | null
      /** Some servers use this name for `totalPage`. */
      pages?: Code | null
    }

export const listSupervisionReports = (body: SupervisionReportQuery) =>
  requestClient.post<SupervisionReportPage | null>(supervisionReportPagePath, body)
export const getSupervisionReportForm = (query: { projectCode: string; type: number }) =>
  requestClient.get<SupervisionReportForm | null>(supervisionReportFormGetPath, query)
export const createSupervisionReport = (body: SupervisionReportSubmit) => requestClient.post(supervisionReportCreatePath, body)
export const getSupervisionReportContent = (reportCode: string) =>
  requestClient.get<SupervisionReport | null>(supervisionReportContentPath, { reportCode })
export const editSupervisionReport = (body: Pick<SupervisionReportSubmit, 'reportCode' | 'dimensionResultList'>) =>
  requestClient.post(supervisionReportEditPath, body)
export const deleteSupervisionReport = (code: string) => requestClient.get(supervisionReportDeletePath, { code })
