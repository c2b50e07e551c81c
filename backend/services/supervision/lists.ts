/*
 * Lists supervised items with their counts and deletes assets. Groups, assets and the points of
 * plans all lie in `supervisedItems` and are told apart by `parentCode` and `cycleCode`. The
 * status filter and the counts of a group both rely on `stateOf`, so they agree about an asset.
 */
import type { SupervisionCategory, SupervisionItem, SupervisionItemQuery, SupervisionStatusFilter } from '@/common/api/supervision'
import { remove } from '../../collection'
import { type SupervisedItem, supervisedItems, supervisionCategories } from '../../records/supervision/items'
import { itemByCode } from '../../records/supervision/places'
import { countedItems, countStates, stateOf, supervisionVisits } from '../../records/supervision/visits'
import { type Call, fail, service } from '../../service'

const assetsIn = (groupCode: string) => supervisedItems.filter(({ parentCode }) => parentCode === groupCode)
/**
 * Points of a plan have no parent either, so the empty `cycleCode` is what marks a group.
 */
const isGroup = ({ parentCode, cycleCode }: SupervisedItem) => !parentCode && !cycleCode

/** Returns an item with its counts. A group counts its assets, an asset or point counts the items of its form. */
function listed(item: SupervisedItem): SupervisionItem {
  const { code, title, categoryCode, formCode } = item
  // The counts are taken by position, so both functions must return the four states in this order.
  const [notResultNum, normallyNum, needRectifyNum, recheckNum] = (
    isGroup(item) ? countStates(assetsIn(code).map(stateOf)) : countedItems(item)
  ).map(({ count }) => count)
  // The times are sorted as text, so the last is the latest as long as they are written from year
  // to minute. An item without visits gets undefined.
  const visits = supervisionVisits
    .filter(({ itemCode }) => itemCode === code)
    .map(({ time }) => time)
    .sort()
  return {
    code,
    title,
    categoryCode,
    formCode,
    notResultNum,
    normallyNum,
    needRectifyNum,
    recheckNum,
    lastSupervisionTime: visits.pop()?.slice(0, 16),
  }
}

export default service({
  'POST /eval/supervision/category/tree': ({ body }): SupervisionCategory[] =>
    supervisionCategories
      .filter(({ projectCode }) => projectCode === body.projectCode)
      .map(({ code, categoryTitle }) => ({ code, categoryTitle })),

  /** Returns the filtered items. `statusList` has the states of the whole group, whatever is filtered. */
  'POST /eval/supervision/item/list': ({
    body,
  }: Call<SupervisionItemQuery>): { itemList: SupervisionItem[]; statusList: SupervisionStatusFilter[] } => {
    const { projectCode, parentCode, cycleCode, categoryCode, title } = body
    // Compares exactly: an empty parent or plan code means items that have none, not a missing
    // filter.
    const here = supervisedItems.filter(
      (item) => item.projectCode === projectCode && item.parentCode === parentCode && item.cycleCode === cycleCode,
    )
    const asked = here.filter((item) => (!categoryCode || item.categoryCode === categoryCode) && item.title.includes(title.trim()))
    // The app may send the states as text, while `stateOf` is compared by number.
    const states = body.statusList.map(Number)
    // The states are counted from `here`, before category and title are applied. Those with no
    // items are left out, and the top level gets none.
    return {
      itemList: asked.filter((item) => !states.length || states.includes(stateOf(item))).map(listed),
      statusList: parentCode ? countStates(here.map(stateOf)).filter(({ count }) => count) : [],
    }
  },

  'POST /eval/supervision/item/del': ({ body }) => {
    const asset = itemByCode(body.itemCode)
    // Groups and the points of plans have no parent, so they are refused.
    if (!asset.parentCode) fail('只能删除资产')
    remove(supervisedItems, (item) => item === asset)
    // The visits must go too: a new asset gets the highest number plus one, so after the last
    // asset of a group is deleted its code is given out again, and old visits would then belong to
    // the new asset.
    remove(supervisionVisits, ({ itemCode }) => itemCode === asset.code)
  },
})
