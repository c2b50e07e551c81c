/*
 * Answers requests for the check items of a project: whole trees, one level at a time, and one
 * level with the scores of a cycle. The handlers start from the top items or from the items below
 * a given one and shape them with shared helpers. In these answers an item counts as a leaf when
 * nothing lies below it in the records; no stored flag is read for this.
 */
import type { EvalCheckItemNode, EvalCycleLevel, EvalItemInCycle } from '@/common/api/evalItems'
import type { EvalPointItemNode } from '@/common/api/evalResults'
import { type CheckItem, checkItemByCode, itemsBelow } from '../../records/inspection/checkItems'
import { projectByCode } from '../../records/inspection/projects'
import { recordOf, resultsIn, resultsOf, scoresIn } from '../../records/inspection/results'
import { service } from '../../service'

/**
 * An empty `code` asks for the items that have no parent. `String` turns a missing code into the
 * text "undefined".
 */
const topItems = (assignCode: unknown) => itemsBelow({ assignCode: String(assignCode), code: '' })

/**
 * Builds the nodes from the top down, calling itself for the items below. Without leaves, an item
 * that has nothing below it is dropped at any depth, even at the top.
 */
function nodesOf(items: CheckItem[], withLeaves: boolean): EvalCheckItemNode[] {
  return items.flatMap((item) => {
    const below = itemsBelow(item)
    if (!below.length && !withLeaves) return []
    const { code, parentCode, name, description: assignDataDesc, dataType, score } = item
    // `leaf` comes from the records, not from `subNodes`. In a tree without leaves the lowest
    // nodes therefore have empty `subNodes`, yet `leaf` is false.
    const node = { code, parentCode: parentCode || undefined, assignDataName: name, assignDataDesc, leaf: !below.length, dataType, score }
    return [{ ...node, subNodes: nodesOf(below, withLeaves) }]
  })
}

const listed = (item: CheckItem) => ({
  assignDataCode: item.code,
  assignDataName: item.name,
  assignDataDesc: item.description,
  dataType: item.dataType,
  leaf: !itemsBelow(item).length,
  evalType: projectByCode(item.assignCode).evalType,
  score: item.score,
})

export default service({
  'GET /eval/assign/data/selected/tree': ({ query }): EvalCheckItemNode[] => nodesOf(topItems(query.code), true),
  'GET /eval/assign/data/noleaf/selected/tree': ({ query }): EvalCheckItemNode[] => nodesOf(topItems(query.code), false),
  'GET /eval/app/assigndata/root/list': ({ query }): EvalPointItemNode[] => topItems(query.code).map(listed),

  'POST /eval/app/assign/nextlevel/result/list': ({ body }): EvalPointItemNode[] =>
    itemsBelow(checkItemByCode(body.assignCode, body.assignDataCodes[0])).map((item) => ({
      ...listed(item),
      totalNum: resultsOf(item.assignCode, item.code).length,
    })),

  'GET /eval/app/assigndata/bycycle/list': ({ query }): EvalCycleLevel => {
    const { assignCode, cycleCode, communityId, parentCode } = query
    const items = parentCode ? itemsBelow(checkItemByCode(assignCode, parentCode)) : topItems(assignCode)
    // The result's own code is sent as `handleCode`, and its place code is left out.
    const handles = (item: CheckItem) =>
      resultsIn(item, cycleCode, communityId)
        .map(recordOf)
        .map(({ code: handleCode, pointCode: _place, ...result }) => ({ ...result, handleCode }))
    const list = items.map((item): EvalItemInCycle => ({
      ...listed(item),
      ...scoresIn([item], cycleCode, communityId),
      handles: query.isReturnResults === 'true' ? handles(item) : undefined,
    }))
    // The total is scored from the items of the level together; it is not a mean of the rows.
    return { list, ...scoresIn(items, cycleCode, communityId) }
  },
})
