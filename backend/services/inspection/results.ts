/*
 * Stores inspection results and pending findings, and reads them back as trees, pages or single
 * records. Reading starts from a check item, walks to the items below it and attaches the results
 * of a place. Results and findings are separate records: entering a result can name findings by
 * code, and these are then marked as handled in the same call. In the item views `code` belongs to
 * the check item, so the code of a result travels as `handleCode`.
 */
import type {
  EvalFinding,
  EvalLayerResult,
  EvalPendingGroup,
  EvalPointItemNode,
  EvalResultRecord,
  LiftItem,
  SentLiftGroup,
} from '@/common/api/evalResults'
import type { PageOfRows } from '@/common/utils/request'
import { remove } from '../../collection'
import { checkItemByCode, itemsBelow, type CheckItem } from '../../records/inspection/checkItems'
import { addFinding, findings } from '../../records/inspection/findings'
import { placeByCode } from '../../records/inspection/places'
import { deleteResult, enterResult, listedResults, recordOf, resultsOf } from '../../records/inspection/results'
import { fail, pageOf, service, type Call } from '../../service'

/** Empty fields of an item without a result. */
const nothingFound: Partial<LiftItem> = {
  buttonValue: undefined,
  button: undefined,
  scoreValue: undefined,
  content: undefined,
  suffix: undefined,
  imageLst: undefined,
  issues: undefined,
  selectedIssueIds: undefined,
}

/** Returns a check item of a lift with the item's result there. `score` is 0, which stands for no highest score. */
function liftItem({ assignCode, code, name, description }: CheckItem, pointCode: string): LiftItem {
  // Takes the first result if there are several; `stored` is undefined if there is none.
  const [stored] = resultsOf(assignCode, code, pointCode)
  const { fullName } = placeByCode(pointCode) ?? fail('电梯不存在')
  // Renames the result's code before the spread below, where `code` is that of the item. Without a
  // result, `nothingFound` supplies the fields as undefined.
  const { code: handleCode, ...result } = stored ? recordOf(stored) : { ...nothingFound, code: '' }
  // The result is spread first, so the item's own fields win where names are the same, `score`
  // among them.
  return { ...result, code, name, desc: description, score: 0, pointName: fullName, check: Boolean(stored), handleCode }
}

/**
 * Builds the nodes below first, because the total of a node with children is the sum of theirs.
 */
function simpleNode(item: CheckItem, pointCode?: string): EvalPointItemNode {
  const subList = itemsBelow(item).map((below) => simpleNode(below, pointCode))
  const { code, name, description, dataType, score } = item
  // A leaf counts its stored results, so several at one place all count. Leaves with 2, 0 and 1
  // results give their parent a total of 3; results stored for the parent itself are not added.
  const total = subList.length
    ? subList.reduce((sum, node) => sum + (node.total ?? 0), 0)
    : resultsOf(item.assignCode, code, pointCode).length
  return { assignDataCode: code, assignDataName: name, assignDataDesc: description, dataType, score, leaf: !subList.length, total, subList }
}

export default service({
  'GET /eval/app/point/assigndata/tree': ({ query }): SentLiftGroup[] =>
    itemsBelow(checkItemByCode(query.assignCode, query.topAssignDataCode)).map((group) => {
      // Shows exactly two levels, groups and the items directly below them. An item counts as
      // finished as soon as it has a result.
      const subList = itemsBelow(group).map((item) => liftItem(item, query.pointCode!))
      const finish = subList.filter(({ check }) => check).length
      return { code: group.code, assignDataName: group.name, finish, total: subList.length, subList }
    }),

  'POST /eval/app/point/assigndata/simple/tree': ({ body }): EvalPointItemNode[] =>
    itemsBelow(checkItemByCode(body.assignCode, body.topAssignDataCode)).map((item) => simpleNode(item, body.pointCode)),

  'POST /eval/app/assign/layer/enter': ({ body, user }: Call<EvalLayerResult>): string => {
    // The result is stored first. If that fails, the findings stay open and can be sent again.
    const code = enterResult(body, user)
    // Findings are only marked here, not removed, so they can still be listed as handled. A
    // request without `waitHandleCodes` changes none.
    findings.filter((finding) => body.waitHandleCodes?.includes(finding.code)).forEach((finding) => (finding.handled = true))
    return code
  },

  'POST /eval/assign/result/delete': ({ body }): string => {
    deleteResult(body)
    return ''
  },

  'GET /eval/assign/data/point/result/list': ({ query }): PageOfRows<EvalResultRecord> => {
    const { assignCode, assignDataCode, pointCode, communityId } = query
    // The page is cut from the stored results first, so only the records on that page have to be
    // converted.
    const page = pageOf(listedResults(assignCode, assignDataCode, communityId, pointCode), query)
    return { ...page, data: page.data.map(recordOf).map(({ buttonValue: _value, ...record }) => record) }
  },

  'GET /eval/assign/point/assigndata/result': ({ query }): EvalResultRecord | null => {
    const [stored] = resultsOf(query.assignCode, query.assignDataCode, query.pointCode)
    // An item without a result is a normal case here and is answered with null, not with an error.
    if (!stored) return null
    const record = recordOf(stored)
    // This answer carries the full name of the place in `pointName`.
    return { ...record, pointName: record.pointFullName }
  },

  'POST /eval/app/assign/waithandle/enter': ({ body }: Call<EvalFinding>): string => addFinding(body),

  'GET /eval/app/assign/waithandle/list': ({ query }): EvalPendingGroup[] => {
    // `waitHandle` with the text "true" asks for the findings that are already handled; any other
    // value asks for the open ones.
    const asked = findings.filter(
      ({ assignCode, communityId, handled }) =>
        assignCode === query.assignCode && communityId === query.communityId && handled === (query.waitHandle === 'true'),
    )
    // The set keeps the order in which items first occur, and that is the order of the groups.
    // Within a group the stored order is turned round; `reverse` works on the new list from
    // `filter`, so `findings` itself stays as it is.
    return [...new Set(asked.map(({ assignDataCode }) => assignDataCode))].map((assignDataCode) => ({
      assignDataCode,
      assignDataName: checkItemByCode(query.assignCode, assignDataCode).name,
      dataLst: asked.filter((finding) => finding.assignDataCode === assignDataCode).reverse(),
    }))
  },

  'POST /eval/app/assign/waithandle/delete': ({ body }: Call<{ codes: string[] }>) =>
    remove(findings, ({ code }) => body.codes.includes(code)),
})
