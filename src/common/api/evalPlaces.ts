// Places of an inspection project: assessment points, areas, buildings with their lifts and houses, reference points.
import { requestClient, type PageOfRows, type RequestConfig } from '@/common/utils/request'
import type { EvalItemAtPoint } from './evalItems'

// --- Assessment points and areas

export const evalServiceAccessLayerListPath = '/eval/app/point/serviceaccess/layer/list'

export interface EvalAccessPoint {
  pointCode: string
  pointName: string
  /** The community's id. */
  pointId: string | number
  leaf: boolean
  currentScore?: number
  percent100?: number
}

interface AccessPointQuery {
  assignCode: string
  /** 6 points, 7 areas. */
  itemId: number
  /** Order by score: 0 unsorted, 1 lowest first, 2 highest first. */
  scoreOrder: number
  /** Code of the place whose inner places are listed. Empty: the places at the top are listed. */
  parentCode: string
  pageNo: number
  pageSize: number
}

export const listEvalAccessPoints = (query: AccessPointQuery) =>
  requestClient.get<PageOfRows<EvalAccessPoint>>(evalServiceAccessLayerListPath, query)

// --- Reference points

export const evalRefPointTreePath = '/eval/assign/point/selected/tree'
export const evalRefPointCreatePath = '/eval/item/point/create'

/** A place that inspectors choose for a result, such as a building, a floor, a lift or a public area. */
export interface EvalRefPointNode {
  code: string
  pointName: string
  /** Becomes the `parentCode` of a new point that `createRefPoint` adds below this point. */
  itemPointCode: string
  /** Depth in the tree. */
  level: number
  subNodes?: EvalRefPointNode[] | null
}

/** `itemId`: 1 floor, 2 lift, 3 public area. */
export const getEvalRefPointTree = (query: { code: string; communityId: string | number; itemId: number }, config?: RequestConfig) =>
  requestClient.get<EvalRefPointNode[] | null>(evalRefPointTreePath, query, config)
/** `parentCode` is the parent's `itemPointCode`; empty: at the top. */
export const createRefPoint = (body: { itemPointName: string; assignCode: string; parentCode: string }) =>
  requestClient.post(evalRefPointCreatePath, body)

// --- Places for inspections that are done point by point

export const evalPointAddrTreePath = '/eval/assign/point/addr/tree'
export const evalAssignPointListPath = '/eval/assign/point/list'
export const evalPublicAreaListPath = '/eval/app/publicarea/list'
export const evalPublicAreaPointCreatePath = '/eval/app/publicarea/point/create'
export const resAddrBasicTreePath = '/res/addr/basic/tree'

export interface EvalAddrTreeNode {
  code: string
  name: string
  isLeaf: boolean
  childNodes?: EvalAddrTreeNode[] | null
}

/** A group, building or unit of a community. */
export interface BasicAddress {
  title: string
  value: string
  children?: BasicAddress[] | null
}

interface CommunityOfProject {
  communityId: string | number
  assignCode: string
}

/** `itemId`: 1 floor, 2 lift. */
export const getEvalPointAddrTree = (query: CommunityOfProject & { itemId: number }) =>
  requestClient.get<EvalAddrTreeNode[] | null>(evalPointAddrTreePath, query)
/** Returns the places where documents are checked. */
export const listEvalDocumentPoints = (query: CommunityOfProject) =>
  requestClient.get<{ code: string; pointName: string }[] | null>(evalAssignPointListPath, { ...query, itemId: 4 })
/** Returns the results in all public areas at once, without pages. */
export const listPublicAreaResults = (query: CommunityOfProject) =>
  requestClient.get<PageOfRows<EvalItemAtPoint>>(evalPublicAreaListPath, { ...query, pageNo: -1, pageSize: -1 })
/**
 * Returns the code of a public place at a unit. `suffix` names the place, such as "大堂东侧" (east side of the lobby). The server adds the
 * place unless it exists already.
 */
export const createPublicAreaPoint = (body: CommunityOfProject & { unitId: string; suffix: string }) =>
  requestClient.post<string>(evalPublicAreaPointCreatePath, body)
/** Returns the groups, buildings and units of a community, without the houses. */
export const getBasicAddressTree = (communityId: string | number) =>
  requestClient.get<BasicAddress[] | null>(resAddrBasicTreePath, { communityId, dimension: 4 })

// --- Buildings, lifts and houses

export const evalLiftUnitTreePath = '/eval/app/elevator/unit/tree'
export const evalHouseUnitTreePath = '/eval/app/house/unit/tree'
export const evalFinishPointCountPath = '/eval/app/point/finish/count'
export const evalUnitUpdatePath = '/eval/point/unit/update'
export const resAddAddressPath = '/vote/res/addAddress.do'
export const evalUnitAddPath = '/eval/point/unit/add'
export const evalUnitLiftListPath = '/eval/app/unit/elevator/list'
export const evalUnitHouseListPath = '/eval/app/unit/house/list'
export const evalLiftCreatePath = '/eval/point/elevator/create'
export const evalLiftFastCreatePath = '/eval/point/elevator/fast/create'
export const evalLiftUpdatePath = '/eval/point/elevator/update'
export const evalLiftDeletePath = '/eval/point/elevator/delete'

/** A group, building or unit of a project. */
export interface EvalUnitNode {
  code: string
  pointName: string
  pointFullName: string
  /** Address code of the node. Units can only be added to a building that has an address code. */
  itemPointCode?: string
  /** Number of finished lifts or houses below the node; `total` is the number of all. */
  finish?: number
  total?: number
  subNodes?: EvalUnitNode[] | null
}

export interface EvalLiftPoint {
  code: string
  pointName: string
  pointFullName: string
  deviceCode?: string
  deviceIdentificationCode?: string
  deviceImages?: string[] | null
  deviceInnerImages?: string[] | null
  finish: number
  total: number
}

export interface EvalHousePoint {
  code: string
  pointName: string
  pointFullName: string
  /** Number of check items with a result, out of `total`. The house is finished if both numbers are equal. */
  finish: number
  total: number
}

/** `itemType`: 2 lifts, 5 houses. */
export const getFinishPointCount = (query: CommunityOfProject & { itemType: number }) =>
  requestClient.get<{ finish: number; total: number } | null>(evalFinishPointCountPath, query)
export const getLiftUnitTree = (query: CommunityOfProject, config?: RequestConfig) =>
  requestClient.get<EvalUnitNode[] | null>(evalLiftUnitTreePath, query, config)
export const getHouseUnitTree = (query: CommunityOfProject) => requestClient.get<EvalUnitNode[] | null>(evalHouseUnitTreePath, query)
/** Returns the id of the new address. */
export const addAddress = (body: { addrName: string; communityId: string | number; parentAddrId: string }) =>
  requestClient.post<string>(resAddAddressPath, body)
export const addUnit = (body: { addrId: string; assignCode: string; parentCode: string; pointName: string }) =>
  requestClient.post(evalUnitAddPath, body)
export const renameUnit = (body: { assignCode: string; pointCode: string; pointName: string }) =>
  requestClient.post(evalUnitUpdatePath, body)

/** A lift as its form sends it. */
export interface EvalLiftBody {
  /** The unit or area where it stands. */
  parentPointCode: string
  name: string
  deviceCode: string
  deviceIdentificationCode: string
  deviceImage: string
  deviceInnerImage: string
}

/** The lifts of a unit or an area. */
export const listUnitLifts = (pointCode: string, config?: RequestConfig) =>
  requestClient.post<EvalLiftPoint[] | null>(evalUnitLiftListPath, { pointCode }, config)
export const createLift = (body: EvalLiftBody) => requestClient.post(evalLiftCreatePath, body)
/** Adds a lift to an area. `communityName` is the name of the area. */
export const createAreaLift = (body: EvalLiftBody & { communityId: string; communityName: string }) =>
  requestClient.post(evalLiftFastCreatePath, body)
export const updateLift = (body: EvalLiftBody & { pointCode: string }) => requestClient.post(evalLiftUpdatePath, body)
export const deleteLift = (pointCode: string) => requestClient.post(evalLiftDeletePath, { pointCode })
export const listUnitHouses = (pointCode: string) => requestClient.post<EvalHousePoint[] | null>(evalUnitHouseListPath, { pointCode })
