/*
 * Tracks the inspection of lifts and houses in the place tree of a project, and lets units and
 * lifts be added, renamed or removed. Counts go down the tree with `pointsBelow` and ask
 * `progressOf` about each lift or house found. Changes are made directly on the shared place
 * records, so a new name has to be carried into the full names stored further down. Adding a unit
 * takes two calls in order: one registers an address and returns its id, the next one hands in
 * that id.
 */
import type { EvalHousePoint, EvalLiftBody, EvalLiftPoint, EvalUnitNode } from '@/common/api/evalPlaces'
import { collection, remove } from '../../collection'
import { checkItems, itemsBelow } from '../../records/inspection/checkItems'
import { addPlace, type InspectionPlace, inspectionPlaces, placeByCode, type PlaceKind, placesBelow } from '../../records/inspection/places'
import { projectByCode } from '../../records/inspection/projects'
import { resultsOf } from '../../records/inspection/results'
import { fail, service, type Call } from '../../service'

type Checked = Extract<PlaceKind, 'lift' | 'house'>
/**
 * An item's `dataType` tells at which kind of place it is checked: 1 at lifts, 3 at houses.
 */
const dataTypes: Record<Checked, number> = { lift: 1, house: 3 }

const place = (code: unknown): InspectionPlace => placeByCode(code) ?? fail('检查点不存在')

/** Returns the number of check items for a lift or house, and how many of these items have results there. */
function progressOf({ assignCode, code, kind }: InspectionPlace) {
  // Items with others below them are headings and don't count. The cast holds because the callers
  // here pass only lifts and houses.
  const items = checkItems.filter(
    (item) => item.assignCode === assignCode && item.dataType === dataTypes[kind as Checked] && !itemsBelow(item).length,
  )
  // An item counts once, however many results it has. With three items, one having two results and
  // one having a single result, this gives finish 2 and total 3.
  return { finish: items.filter((item) => resultsOf(assignCode, item.code, code).length).length, total: items.length }
}

/**
 * A place without matching items has 0 of 0 and so counts as done.
 */
const isDone = (point: InspectionPlace) => {
  const { finish, total } = progressOf(point)
  return finish === total
}

/**
 * Searches at any depth, but goes no deeper once a place of the wanted kind is found. The place
 * given as `top` is not part of the answer.
 */
const pointsBelow = (top: InspectionPlace, kind: Checked): InspectionPlace[] =>
  placesBelow(top.assignCode, top.code).flatMap((below) => (below.kind === kind ? [below] : pointsBelow(below, kind)))

/** Returns groups, buildings and units, with the number of their lifts or houses that are done. */
const unitTree = (assignCode: string, kind: Checked, parentCode = ''): EvalUnitNode[] =>
  placesBelow(assignCode, parentCode)
    .filter((known) => ['group', 'building', 'unit'].includes(known.kind))
    .map((known) => {
      // Points are gathered from all levels below, so a group includes those of its buildings and
      // units: buildings with 4 and 6 lifts give the group a total of 10. The lifts and houses
      // themselves are counted but don't become nodes.
      const points = pointsBelow(known, kind)
      return {
        code: known.code,
        pointName: known.name,
        pointFullName: known.fullName,
        itemPointCode: known.name === '7幢' ? '' : `DZ${known.code}`,
        finish: points.filter(isDone).length,
        total: points.length,
        subNodes: unitTree(assignCode, kind, known.code),
      }
    })

/**
 * Filled by the call that registers an address and read when a unit is added. An id that is not in
 * here is refused there.
 */
const newAddresses = collection<{ addrId: string; addrName: string }>(() => [])
/**
 * Raised before use, so the first id given out is 90001. Registering the same name twice gives two
 * ids.
 */
let lastAddress = 90000

/**
 * A lift without device data gets empty codes and undefined images, so the caller needs no check
 * of its own.
 */
function liftPoint(lift: InspectionPlace): EvalLiftPoint {
  const { deviceCode = '', deviceIdentificationCode = '', deviceImages, deviceInnerImages } = lift.device ?? {}
  return {
    code: lift.code,
    pointName: lift.name,
    pointFullName: lift.fullName,
    deviceCode,
    deviceIdentificationCode,
    deviceImages,
    deviceInnerImages,
    ...progressOf(lift),
  }
}

/**
 * The form sends one image of each sort, while the record and the answers hold lists, so each
 * image is wrapped in a list.
 */
const deviceOf = ({ deviceCode, deviceIdentificationCode, deviceImage, deviceInnerImage }: EvalLiftBody) => ({
  deviceCode,
  deviceIdentificationCode,
  deviceImages: [deviceImage],
  deviceInnerImages: [deviceInnerImage],
})

/**
 * Serves both routes that create a lift. The project is taken from the parent place, so the lift
 * lands in the same project as its parent.
 */
function createLift({ body }: Call<EvalLiftBody>) {
  const parent = place(body.parentPointCode)
  addPlace(parent.assignCode, 'lift', body.name, parent).device = deviceOf(body)
}

function rename(known: InspectionPlace, name: string) {
  // The full name ends with the place's own name, so that many characters are cut off the end and
  // the new name is put there: "1幢/1单元" loses 3 characters and becomes "1幢/2单元". This must come
  // before `name` changes, because it needs the length of the old name.
  known.fullName = known.fullName.slice(0, known.fullName.length - known.name.length) + name
  known.name = name
  nameAnew(known)
}

/** Updates the full names of all places below a place, because they contain the names above them. */
function nameAnew(parent: InspectionPlace) {
  // Works from the top down: each full name is built from its parent's, which must already be the
  // new one before the call goes deeper.
  for (const below of placesBelow(parent.assignCode, parent.code)) {
    below.fullName = `${parent.fullName}/${below.name}`
    nameAnew(below)
  }
}

export default service({
  'GET /eval/app/elevator/unit/tree': ({ query }) => unitTree(query.assignCode!, 'lift'),
  'GET /eval/app/house/unit/tree': ({ query }) => unitTree(query.assignCode!, 'house'),

  'GET /eval/app/point/finish/count': ({ query }) => {
    // Item type 5 asks for houses; other values, and a missing one, ask for lifts.
    const kind: Checked = query.itemType === '5' ? 'house' : 'lift'
    const points = inspectionPlaces.filter((known) => known.assignCode === query.assignCode && known.kind === kind)
    return { finish: points.filter(isDone).length, total: points.length }
  },

  'POST /vote/res/addAddress.do': ({ body }): string => {
    const addrId = String(++lastAddress)
    newAddresses.push({ addrId, addrName: body.addrName })
    return addrId
  },

  'POST /eval/point/unit/add': ({ body }) => {
    const { assignCode, addrId, parentCode, pointName } = body
    projectByCode(assignCode)
    if (!newAddresses.some((known) => known.addrId === addrId)) fail('地址不存在')
    // Names have to differ only among places with the same parent, so two buildings can each have
    // a unit of the same name.
    if (placesBelow(assignCode, parentCode).some(({ name }) => name === pointName)) fail('该单元已存在')
    addPlace(assignCode, 'unit', pointName, place(parentCode))
  },

  'POST /eval/point/unit/update': ({ body }) => rename(place(body.pointCode), body.pointName),

  'POST /eval/app/unit/elevator/list': ({ body }): EvalLiftPoint[] => pointsBelow(place(body.pointCode), 'lift').map(liftPoint),

  'POST /eval/app/unit/house/list': ({ body }): EvalHousePoint[] =>
    pointsBelow(place(body.pointCode), 'house').map((house) => ({
      code: house.code,
      pointName: house.name,
      pointFullName: house.fullName,
      ...progressOf(house),
    })),

  'POST /eval/point/elevator/create': createLift,
  'POST /eval/point/elevator/fast/create': createLift,
  'POST /eval/point/elevator/update': ({ body }: Call<EvalLiftBody & { pointCode: string }>) => {
    const lift = place(body.pointCode)
    // Goes through `rename` even if just the device has changed; with the same name the full names
    // come out as before.
    rename(lift, body.name)
    lift.device = deviceOf(body)
  },
  'POST /eval/point/elevator/delete': ({ body }) => {
    // Looking the place up first makes an unknown code fail instead of deleting nothing without a
    // word.
    const lift = place(body.pointCode)
    remove(inspectionPlaces, (known) => known === lift)
  },
})
