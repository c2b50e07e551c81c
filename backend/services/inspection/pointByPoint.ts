/*
 * Serves the inspection of one place at a time: the items to check there with what was entered,
 * the public spots that have results, and the item behind a scanned code. `itemsOf` picks the
 * lowest items for a kind of inspection, and `itemAt` joins one of them with a place and its
 * stored result. New public items and spots can be added too; a spot gets its name from the
 * address of a unit.
 */
import type { EvalItemAtPoint, EvalScannedResult } from '@/common/api/evalItems'
import type { BasicAddress } from '@/common/api/evalPlaces'
import type { PageOfRows } from '@/common/utils/request'
import { type AddressNode, addresses, addressesBelow } from '../../records/communities/addresses'
import { addCheckItem, type CheckItem, checkItemByCode, checkItems, leavesOf } from '../../records/inspection/checkItems'
import { type InspectionPlace, inspectionPlaces, placeByCode, spotAt } from '../../records/inspection/places'
import { inspectionResults, resultsOf } from '../../records/inspection/results'
import { fail, pageOf, service } from '../../service'

/**
 * Used both to list the public items and as the parent of newly added ones, so an added item shows
 * up in the list.
 */
const publicArea = 'GQ'
/** Top check items of each kind of inspection: 1 floors, 2 lifts, 3 public areas, 4 documents. */
const topItems: Record<string, string[]> = { 1: ['XF', 'ZN'], 2: ['DT'], 3: [publicArea], 4: ['ZL'] }

/**
 * Takes the top items for the kind and replaces each by the leaves under it. An unknown kind gives
 * an empty list, and a top code that the project lacks adds nothing. The order is that of
 * `checkItems`, not that of the codes in `topItems`.
 */
const itemsOf = (assignCode: unknown, itemId: number | string) =>
  checkItems.filter((item) => item.assignCode === assignCode && topItems[itemId]?.includes(item.code)).flatMap(leavesOf)

function itemAt({ assignCode, code, name }: CheckItem, { code: pointCode, fullName: pointName }: InspectionPlace): EvalItemAtPoint {
  // Only the first stored result is shown, even if the item has several at this place.
  const [found] = resultsOf(assignCode, code, pointCode)
  const item = { code, name, pointCode, pointName, check: Boolean(found) }
  // Without a result the answer has no content fields at all; `check` tells the two cases apart.
  if (!found) return item
  // Videos and voices may be missing in a record and are then sent as empty lists.
  const { buttonValue, content, images, videos = [], voices = [] } = found
  return { ...item, buttonValue, content, imageLst: images, videoLst: videos, voiceLst: voices }
}

const placeOr = (code: unknown) => placeByCode(code) ?? fail('检查点不存在')

/** Returns groups with their buildings and units. */
const addressTree = (nodes: AddressNode[]): BasicAddress[] =>
  nodes.map(({ addrId, level, singleName: title }) => ({
    title,
    value: String(addrId),
    children: level < 4 ? addressTree(addressesBelow(addrId)) : [],
  }))

export default service({
  'GET /eval/app/point/assigndata/list': ({ query }): EvalItemAtPoint[] =>
    itemsOf(query.assignCode, query.itemId!).map((item) => itemAt(item, placeOr(query.pointCode))),

  'GET /eval/app/publicarea/list': ({ query }): PageOfRows<EvalItemAtPoint> => {
    // Each spot is paired with each item, and pairs without a result are then dropped. Three spots
    // and four items make 12 pairs; if five have results, those five are paged.
    const items = itemsOf(query.assignCode, 3)
    const found = inspectionPlaces
      .filter(({ assignCode, kind }) => assignCode === query.assignCode && kind === 'spot')
      .flatMap((spot) => items.map((item) => itemAt(item, spot)))
    return pageOf(
      found.filter(({ check }) => check),
      query,
    )
  },

  'GET /eval/app/publicarea/assigndata/list': ({ query }): { code: string; name: string }[] =>
    itemsOf(query.assignCode, 3).map(({ code, name }) => ({ code, name })),

  'POST /eval/app/publicarea/assigndata/create': ({ body }) => {
    // A title may occur only once among the public items of a project, because the list offers
    // items by name.
    if (itemsOf(body.assignCode, 3).some(({ name }) => name === body.title)) fail('该检查项已存在')
    addCheckItem(checkItemByCode(body.assignCode, publicArea), body.title)
  },

  'POST /eval/app/publicarea/point/create': ({ body }): string => {
    // Only an address of level 4, a unit, is accepted; the id of a building fails. Ids are
    // compared as text, as in the address tree, which sends them as text.
    const unit = addresses.find(({ addrId, level }) => level === 4 && String(addrId) === body.unitId) ?? fail('单元不存在')
    // Leaves out the first id of the path and joins the names of the others, so a path of four ids
    // gives three names with slashes between them.
    const unitName = unit.path
      .slice(1)
      .map((id) => addresses.find(({ addrId }) => addrId === id)!.singleName)
      .join('/')
    return spotAt(body.assignCode, unitName, body.suffix).code
  },

  /** Returns the check item to which a scanned result code belongs. */
  'GET /eval/assign/result/qrcode/assigndata/list': ({ query }): EvalScannedResult => {
    // The scanned text is the code of a stored result. That result leads to the project, the item
    // and the place.
    const { assignCode, assignDataCode, pointCode } = inspectionResults.find(({ code }) => code === query.qrcode) ?? fail('二维码无效')
    const item = itemAt(checkItemByCode(assignCode, assignDataCode), placeOr(pointCode))
    return { assignCode, selectedAssignDataCode: assignDataCode, dataLst: [{ ...item, assignDataCode }] }
  },

  'GET /res/addr/basic/tree': ({ query }): BasicAddress[] => addressTree(addressesBelow(query.communityId)),
})
