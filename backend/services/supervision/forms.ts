/*
 * Hands out the forms for checking assets and points, and stores what is entered in them. Many
 * items share one form, so `codeAt` gives its dimensions codes of their own for each item on the
 * way out, and `codeWithout` takes the ending off again before `keep` stores answers. Answers lie
 * in visits, by dimension, and both the ticket and the progress read the latest of them. Data
 * about an asset itself goes through `saveAsset` into `supervisedItems` instead.
 */
import type {
  DimensionFormData,
  FormItemResult,
  FormLogicRule,
  SupervisionAssetResult,
  SupervisionFormEntry,
  SupervisionFormSubmit,
  SupervisionFormTicket,
  SupervisionItemFormSubmit,
  SupervisionProgress,
} from '@/common/api/supervision'
import { logicTargetDimension } from '@/common/api/supervisionCodes'
import { assetFormsOf, assetGroups, type SupervisionForm, supervisionForms } from '../../records/supervision/forms'
import { assetCode, assetFormOf, assetNameItem, type SupervisedItem, supervisedItems } from '../../records/supervision/items'
import { codeAt, codeWithout, dimensionsOf, formByCode, itemByCode, itemIn } from '../../records/supervision/places'
import {
  beginVisit,
  dimensionStatus,
  isEmptied,
  latestAnswers,
  type StoredAnswer,
  supervisionVisits,
} from '../../records/supervision/visits'
import { type Call, fail, service } from '../../service'

/** Returns the form for an asset or point, with the latest answers of each dimension. */
function taskAt(form: SupervisionForm, item: SupervisedItem): SupervisionFormTicket {
  // Gives undefined for an item without an answer. Spreading that adds nothing, so the item goes
  // out as the form defines it.
  const stored = (answer?: StoredAnswer) =>
    answer && { value: answer.fieldValue, latestCheckRecord: { fieldValue: answer.fieldValue, status: answer.status } }
  // The form, its standards and its dimensions all get codes for this item, such as `MC-WLM01` for
  // MC, so that they still refer to each other in the app.
  return {
    code: codeAt(form.code, item),
    relateStandardList: Object.fromEntries(
      Object.entries(form.standards ?? {}).map(([code, standards]) => [codeAt(code, item), standards]),
    ),
    dimensionFormItemList: form.dimensions.map(({ code, title, items }) => {
      const answers = latestAnswers(item, code) ?? []
      return {
        dimensionCode: codeAt(code, item),
        dimensionTitle: title,
        status: dimensionStatus(item, code),
        formItemList: items.map((field) => ({ ...field, ...stored(answers.find(({ formItemCode }) => formItemCode === field.code)) })),
      }
    }),
  }
}

/**
 * No asset exists yet for this form, so the codes stay as they are, and there are no statuses or
 * earlier answers.
 */
const blankForm = ({ code, dimensions }: SupervisionForm): SupervisionFormTicket => ({
  code,
  dimensionFormItemList: dimensions.map(({ code: dimensionCode, title: dimensionTitle, items: formItemList }) => ({
    dimensionCode,
    dimensionTitle,
    showTitle: true,
    formItemList,
  })),
})

/** Adds or changes an asset. A new asset names no group: its form determines the group. */
function saveAsset({ itemCode, formCode, projectCode, supervisionFormCode = '', dimensionFormDataList }: SupervisionItemFormSubmit) {
  // The name may be in any of the dimensions, so the answers of all are put into one list first.
  const entered = dimensionFormDataList.flatMap(({ formItemDataList }) => formItemDataList)
  // `||` instead of `??` also refuses a name that was left empty.
  const title = entered.find(({ formItemCode }) => formItemCode === assetNameItem)?.fieldValue || fail('请填写资产名称')
  formByCode(supervisionFormCode)
  // A change replaces the title, the answers and the supervision form. Code, group and entry form
  // stay as they were, whatever the body says about them. `void` keeps the changed record out of
  // the reply.
  if (itemCode) return void Object.assign(itemByCode(itemCode), { title, entered, formCode: supervisionFormCode })
  const group = assetGroups.find((one) => assetFormsOf(one).some(([code]) => code === formCode)) ?? fail('资产表单不存在')
  // The next number follows the highest one in use, not the count: with WLM01 and WLM03 the
  // numbers are 1 and 3, and the new asset gets 4. Counting would give 3, which is taken. The 0
  // below serves a group without assets, where `Math.max()` alone would be -Infinity.
  const numbers = supervisedItems
    .filter(({ parentCode }) => parentCode === group.code)
    .map(({ code }) => Number(code.slice(group.code.length)))
  supervisedItems.push({
    code: assetCode(group.code, Math.max(0, ...numbers) + 1),
    projectCode,
    parentCode: group.code,
    categoryCode: group.categoryCode,
    cycleCode: '',
    title,
    formCode: supervisionFormCode,
    entered,
    enteredIn: String(formCode),
  })
}

/** Stores the answers of a dimension. They replace all earlier answers of the dimension in this visit. */
function keep(answers: Record<string, StoredAnswer[]>, item: SupervisedItem, { dimensionCode, formItemDataList }: DimensionFormData) {
  // Answers are stored under the code without the ending, the same one that `latestAnswers` is
  // asked for. The dimension must belong to the form of this item.
  const code = codeWithout(dimensionCode)
  if (!dimensionsOf(item).some((dimension) => dimension.code === code)) fail('监理维度不存在')
  // Replaces the whole list: after `MC01` and `MC03`, a submit with just `MC01` leaves no `MC03`.
  answers[code] = formItemDataList
}

export default service({
  'POST /eval/supervision/form/ticket': ({ body }): SupervisionFormTicket =>
    body.type === 2 ? blankForm(formByCode(body.formCode)) : taskAt(formByCode(body.formCode), itemByCode(body.itemCode)),

  /**
   * Returns the display rules of a form. Each asset or point has its own codes for the dimensions (`codeAt`). So a call that names
   * only the form gets the rules for dimensions once for each asset and point.
   */
  'GET /eval/supervision/form/logic/list': ({ query }): FormLogicRule[] => {
    // The code may be that of a form at one item, as a ticket gives it, or the plain code of a
    // form. The plain one stands for all items that use the form.
    const item = itemIn(query.formCode)
    const items = item ? [item] : supervisedItems.filter(({ formCode }) => formCode === query.formCode)
    // For three items, a rule for a dimension becomes three rules, each with its own target. Other
    // rules are returned once, because items have the same codes everywhere.
    return (formByCode(query.formCode).rules ?? []).flatMap((rule) =>
      rule.targetType === logicTargetDimension
        ? items.map((one) => ({ ...rule, targetCode: codeAt(String(rule.targetCode), one) }))
        : [rule],
    )
  },

  'GET /eval/supervision/item/forms/list': ({ query }): SupervisionFormEntry[] =>
    query.formType === '2'
      ? assetGroups
          .filter(({ code }) => code === query.itemCode)
          .flatMap(assetFormsOf)
          .map(([code, title]) => ({ code, title }))
      : supervisionForms.filter(({ code }) => code.startsWith('JLB')).map(({ code, title }) => ({ code, title })),

  'POST /eval/supervision/form/submit': ({ body, user }: Call<SupervisionFormSubmit>): { batchCode: string } => {
    const item = itemByCode(body.itemCode)
    // No batch code means a new visit, but a code that no visit has is refused.
    const known = body.batchCode && (supervisionVisits.find(({ batchCode }) => batchCode === body.batchCode) ?? fail('监理批次不存在'))
    // Answers are gathered apart from the visit, so that a refused dimension neither begins a
    // visit nor changes one.
    const answers = {}
    keep(answers, item, body)
    const visit = known || beginVisit(item, user.name)
    // Merges by dimension: those submitted earlier in this visit stay, and the one in this call is
    // replaced.
    Object.assign(visit.answers, answers)
    return { batchCode: visit.batchCode }
  },

  'POST /eval/supervision/item/form/submit': ({ body, user }: Call<SupervisionItemFormSubmit>) => {
    // The presence of the field decides, not its content: even an empty text means that the asset
    // itself is being saved.
    if (body.supervisionFormCode !== undefined) return saveAsset(body)
    const item = itemByCode(body.itemCode)
    const answers = {}
    for (const dimension of body.dimensionFormDataList) keep(answers, item, dimension)
    // Reached after all dimensions were accepted, so one wrong dimension means that no visit
    // begins.
    beginVisit(item, user.name).answers = answers
  },

  /** Returns the progress. Emptied dimensions don't count, because the form has hidden them. */
  'GET /eval/supervision/item/process': ({ query }): SupervisionProgress => {
    const item = itemByCode(query.itemCode)
    // A dimension never answered gives an empty list and still counts as open. One with nothing
    // but empty values is left out.
    const counted = dimensionsOf(item).filter(({ code }) => !isEmptied(latestAnswers(item, code) ?? []))
    const states = counted.map(({ code }) => dimensionStatus(item, code))
    // `count()` looks for undefined, the state of a dimension that is still open. States other
    // than 3 and 4 show just in the total.
    const count = (status?: number) => states.filter((state) => state === status).length
    return { totalCount: states.length, unhandledCount: count(), needRectifyCount: count(3), recheckCount: count(4) }
  },

  'GET /eval/supervision/item/results': ({ query }): SupervisionAssetResult => {
    const item = itemByCode(query.itemCode)
    // Titles and types come from the form in which the asset was entered, not from the one used to
    // check it.
    const fields = formByCode(assetFormOf(item)).dimensions.flatMap(({ items }) => items)
    const formItemResults = item.entered.map((entered): FormItemResult => {
      const field = fields.find(({ code }) => code === entered.formItemCode)
      // An answer whose item is no longer in the form is kept, with an empty title and type.
      return { ...entered, formItemTitle: field?.title ?? '', formItemType: field?.type ?? '' }
    })
    return { formCode: assetFormOf(item), supervisionFormCode: item.formCode, formResultList: [{ formItemResults }] }
  },
})
