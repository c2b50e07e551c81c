/*
 * Computes the current results and the history of supervised items from stored visits, without
 * keeping any results of its own. Visits of an item within its cycle are ordered newest first, and
 * of two with the same time the one stored later comes first, because the sort is stable and then
 * reversed. Results take each dimension from the newest visit that answered it, whereas records
 * show each visit as it was. Both turn stored answers into titled, readable entries by looking up
 * the fields of the form.
 */
import dayjs from 'dayjs'
import type {
  FormItemData,
  FormItemResult,
  SupervisionDimensionDetail,
  SupervisionDimensionResult,
  SupervisionFormItem,
  SupervisionRecord,
  SupervisionRecordDetail,
} from '@/common/api/supervision'
import { parseJson } from '@/common/utils/parseJson'
import type { FormDimension } from '../../records/supervision/forms'
import type { SupervisedItem } from '../../records/supervision/items'
import { codeAt, codeWithout, dimensionsOf, itemByCode, itemIn } from '../../records/supervision/places'
import { isEmptied, type StoredAnswer, type SupervisionVisit, supervisionVisits } from '../../records/supervision/visits'
import { fail, service } from '../../service'

// Results and records of supervision, computed from the visits.

const visitsOf = ({ code, cycleCode }: SupervisedItem) =>
  supervisionVisits
    .filter((visit) => visit.itemCode === code && visit.cycleCode === cycleCode)
    .sort((one, other) => one.time.localeCompare(other.time))
    .reverse()

/**
 * Statuses outside 2 to 4 have no name here and would give undefined in the text lists.
 */
const stateNames: Record<number, string> = { 2: '正常', 3: '需整改', 4: '待复检' }
/**
 * Returns each status once, in ascending order; an answer without a status counts as 2. Statuses
 * 3, 2 and none give [2, 3].
 */
const statesIn = (answers: StoredAnswer[]) => [...new Set(answers.map(({ status = 2 }) => status))].sort()

/**
 * Accepts one plain value or a JSON list. The text itself is used where parseJson gives null or
 * undefined, concat wraps a single value or flattens a list, and String lets a number in the JSON
 * match an option's text value. Labels follow the order of the options, not of the choice:
 * '["b","a"]' with the options a, b gives the label of a first.
 */
function chosenLabels({ options }: SupervisionFormItem, fieldValue: string): string {
  const offered = (options?.options ?? []) as { value: string; label: string }[]
  const chosen = ([] as unknown[]).concat(parseJson(fieldValue) ?? fieldValue).map(String)
  return offered
    .filter(({ value }) => chosen.includes(value))
    .map(({ label }) => label)
    .join('、')
}

/**
 * Returns a copy, with the child fields added for a field that has them, so that the form
 * definition itself isn't handed out for change.
 */
const optionsOf = ({ options, children }: SupervisionFormItem) => (children ? { ...options, children } : { ...options })

/**
 * Joins an answer with its field in the form. An answer whose field isn't in the form is kept,
 * with sortOrder 0 and empty title and type, since findIndex gives -1. For a 'detail' field the
 * value holds rows of cells, and each cell goes through this method again with the child fields as
 * its form.
 */
function resultOf(
  fields: SupervisionFormItem[],
  { formItemCode, fieldValue, status }: FormItemData | StoredAnswer,
  time: string,
): FormItemResult {
  const place = fields.findIndex(({ code }) => code === formItemCode)
  const field = fields[place] ?? {}
  // Just the 'detail' type is parsed into rows; for other types children stays undefined.
  const rows = field.type === 'detail' ? (parseJson(fieldValue) as FormItemData[][] | undefined) : undefined
  return {
    formItemCode,
    fieldValue,
    status,
    sortOrder: place + 1,
    lastUpdateTime: time.slice(0, 16),
    formItemTitle: field.title ?? '',
    formItemType: field.type ?? '',
    options: optionsOf(field),
    fieldValueDisplay: field.type === 'en-select' ? chosenLabels(field, fieldValue) : undefined,
    children: rows?.map((cells) => cells.map((cell) => resultOf(field.children ?? [], cell, time))),
  }
}

const resultsIn = ({ items }: FormDimension, answers: StoredAnswer[], time: string) =>
  answers.map((answer) => resultOf(items, answer, time))

/** Returns a short text that names the defects of a dimension, or an empty text if there are none. */
function summaryOf({ items }: FormDimension, answers: StoredAnswer[]): string {
  // Status 2 means in order, and a missing status is read as 2, so neither adds to the summary.
  const found = answers.filter(({ status = 2 }) => status !== 2)
  return found
    .map(({ formItemCode, fieldValue }) => {
      const field = items.find(({ code }) => code === formItemCode)
      // Names the defect by the chosen options, or by the field's title where no option matches,
      // as with free text. A field that isn't in the form gives undefined, which the filter below
      // drops.
      return field && (chosenLabels(field, fieldValue) || field.title)
    })
    .filter(Boolean)
    .join('；')
}

/**
 * Finds the newest visit that answered this dimension, which needn't be the newest visit of the
 * item. An answer list that is empty is still truthy, so it ends the search and hides older
 * answers.
 */
const latestVisit = (item: SupervisedItem, { code }: FormDimension) => visitsOf(item).find(({ answers }) => answers[code])

/** Returns the dimensions that a visit filled in, with their answers, in the order of the form. */
const visited = (item: SupervisedItem, visit: SupervisionVisit) =>
  dimensionsOf(item).flatMap((dimension, place) => {
    // A visit may cover part of the form. Skipped dimensions leave no entry, but the sort number
    // below still counts them, so numbers can have gaps.
    const answers = visit.answers[dimension.code]
    if (!answers) return []
    const statusList = statesIn(answers)
    return [
      {
        dimension,
        answers,
        entry: {
          sort: place + 1,
          dimensionTitle: dimension.title,
          statusList,
          statusTextList: statusList.map((status) => stateNames[status]),
        },
      },
    ]
  })

export default service({
  /** Returns the results of all dimensions, except for emptied dimensions, which the form has hidden. */
  'POST /eval/supervision/dimension/result/list': ({ body }): SupervisionDimensionResult[] => {
    const item = itemByCode(body.itemCode)
    return dimensionsOf(item).flatMap((dimension, place) => {
      const answers = latestVisit(item, dimension)?.answers[dimension.code]
      // An emptied dimension disappears from the list, while one that was never answered stays in
      // it with isSupervision false.
      if (answers && isEmptied(answers)) return []
      return [
        {
          dimensionCode: codeAt(dimension.code, item),
          dimensionTitle: dimension.title,
          sortOrder: place + 1,
          isSupervision: Boolean(answers),
          fieldValueDisplay: summaryOf(dimension, answers ?? []),
          totalStatus: statesIn(answers ?? []),
        },
      ]
    })
  },

  'GET /eval/supervision/dimension/detail': ({ query }): SupervisionDimensionDetail => {
    // The code in the query joins dimension and item, as in MC-WLM01. The item is found from the
    // whole code and the dimension from what codeWithout leaves; both must exist.
    const item = itemIn(query.dimensionCode) ?? fail('监理维度不存在')
    const dimension = dimensionsOf(item).find(({ code }) => code === codeWithout(query.dimensionCode)) ?? fail('监理维度不存在')
    // The defaults cover a dimension without a visit: it gets no answers, no states and an empty
    // update time instead of an error.
    const { answers = {}, time = '' } = latestVisit(item, dimension) ?? {}
    const own = answers[dimension.code] ?? []
    const totalStatus = statesIn(own)
    return {
      dimensionCode: codeAt(dimension.code, item),
      dimensionTitle: dimension.title,
      totalStatus,
      totalStatusText: totalStatus.map((status) => stateNames[status]),
      formItemResults: resultsIn(dimension, own, time),
      lastUpdateTime: time.slice(0, 16),
    }
  },

  'POST /eval/supervision/records': ({ body }): SupervisionRecord[] => {
    const item = itemByCode(body.itemCode)
    // In dayjs, day() is 0 for Sunday, which is why the weekday characters start with 日. A
    // Wednesday gives 3 and so 三.
    return visitsOf(item).map((visit) => ({
      date: visit.time.slice(0, 10),
      weekDay: `星期${'日一二三四五六'[dayjs(visit.time).day()]}`,
      batchCode: visit.batchCode,
      operNameList: [visit.operName],
      dimensionRecords: visited(item, visit)
        .filter(({ answers }) => !isEmptied(answers))
        .map(({ entry }) => entry),
    }))
  },

  'GET /eval/supervision/detail/date': ({ query }): SupervisionRecordDetail => {
    const item = itemByCode(query.itemCode)
    // Searches just the visits of this item in its cycle, so a batch code that belongs to another
    // item fails here.
    const visit = visitsOf(item).find(({ batchCode }) => batchCode === query.batchCode) ?? fail('监理记录不存在')
    return {
      supervisionDate: visit.time.slice(0, 10),
      operNameList: [visit.operName],
      dimensionDetails: visited(item, visit).map(({ dimension, answers, entry }) => ({
        ...entry,
        dimensionCode: codeAt(dimension.code, item),
        formItemResults: resultsIn(dimension, answers, visit.time),
      })),
    }
  },
})
