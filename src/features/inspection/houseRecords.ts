import type { EvalHousePoint } from '@/common/api/evalPlaces'
import type { EvalResultRecord } from '@/common/api/evalResults'
import { walkTree } from '@/common/utils/utils'
import { randomId } from '@/device/randomId'
import { alterRecord, putRecord, type RecordList } from './listedRecords'
import { type RowTransaction, changeRows, readRows } from './localStore'
import {
  type EvalOfflineHouseRecord,
  houseCounts,
  type HouseItemNode,
  houseLists,
  houseResults,
  type HouseResultsRow,
  houseTrees,
  sentRecords,
} from './localTables'
import { whileIdle } from './uploadQueue'

/** Key under which the phone keeps a unit's houses, and its check items below one top item. */
export interface Unit {
  assignCode: string
  unitCode: string
  topAssignDataCode: string
}

export interface House extends Unit {
  pointCode: string
}

/** A check item at a house. */
export interface HouseItem extends Omit<House, 'topAssignDataCode'> {
  assignDataCode: string
}

const unitRow = ({ assignCode, unitCode, topAssignDataCode }: Unit) => ({ assignCode, pointCode: unitCode, topAssignDataCode })
const resultsRow = ({ assignCode, unitCode, pointCode, assignDataCode }: HouseItem) => ({ assignCode, unitCode, pointCode, assignDataCode })
const resultsKey = ({ assignCode, pointCode, assignDataCode }: HouseItem) => ({ assignCode, pointCode, assignDataCode })

const results: RecordList<HouseResultsRow, EvalOfflineHouseRecord> = { table: houseResults, id: 'uid' }

// --- Houses and check items

/** Keeps the houses of a unit on this phone. `initOptions`: the query with which the page was opened. */
export const keepHouses = (unit: Unit, data: EvalHousePoint[], initOptions: object): Promise<void> =>
  changeRows(async (rows) => rows.put(houseLists, { ...unitRow(unit), type: 'house', data, initOptions: JSON.stringify(initOptions) }))

export async function readHouses(unit: Unit): Promise<EvalHousePoint[]> {
  const [row] = await readRows(houseLists, unitRow(unit))
  return row?.data ?? []
}

export const keepHouseTree = (unit: Unit, data: HouseItemNode[], initOptions: object): Promise<void> =>
  changeRows(async (rows) => rows.put(houseTrees, { ...unitRow(unit), type: 'house', data, initOptions: JSON.stringify(initOptions) }))

/** Reads the check items of a unit. The `totalInfo` of an item holds the number of waiting records, by house. */
async function readHouseTree(unit: Unit): Promise<HouseItemNode[]> {
  const { assignCode, unitCode, topAssignDataCode } = unit
  const [[own], counts] = await Promise.all([readRows(houseTrees, unitRow(unit)), readRows(houseCounts, { assignCode, unitCode })])
  // All units of a project have the same check items, so the tree of another unit will do.
  const row = own ?? (await readRows(houseTrees, { assignCode, topAssignDataCode }))[0]
  const byItem = new Map<string, Record<string, number>>()
  for (const { assignDataCode, pointCode, data } of counts) byItem.set(assignDataCode, { ...byItem.get(assignDataCode), [pointCode]: data })
  walkTree(row?.data, 'subList', (node) => (node.totalInfo = byItem.get(String(node.assignDataCode))))
  return row?.data ?? []
}

/**
 * Reads the check items for one house. Their `total` counts only records of this house that wait on this phone. In the stored tree,
 * `total` counts the results of all houses.
 */
export async function readTreeOfHouse({ pointCode, ...unit }: House): Promise<HouseItemNode[]> {
  const tree = await readHouseTree(unit)
  walkTree(tree, 'subList', (node) => (node.total = node.totalInfo?.[pointCode] ?? 0))
  return tree
}

/** Counts the waiting records of a unit by house, for all top items together. */
export async function countWaitingResults({
  assignCode,
  unitCode,
}: Pick<Unit, 'assignCode' | 'unitCode'>): Promise<Record<string, number>> {
  const counts: Record<string, number> = {}
  for (const { pointCode, data } of await readRows(houseCounts, { assignCode, unitCode }))
    counts[pointCode] = (counts[pointCode] ?? 0) + data
  return counts
}

/** Counts the waiting records below one top item by house. */
export async function countHouseResults(unit: Unit): Promise<Record<string, number>> {
  const counts: Record<string, number> = {}
  walkTree(await readHouseTree(unit), 'subList', ({ totalInfo = {} }) => {
    for (const [house, count] of Object.entries(totalInfo)) counts[house] = (counts[house] ?? 0) + count
  })
  return counts
}

// --- Results

/** Reads the rows of waiting results that match the given codes. */
export const listHouseResults = (where: {
  assignCode: string
  unitCode?: string
  pointCode?: string | string[]
  assignDataCode?: string | string[]
}): Promise<HouseResultsRow[]> => readRows(houseResults, where)

/** Waiting record with its photos as `imageLst`, the name that lists and forms use. */
export type ListedHouseRecord = EvalOfflineHouseRecord & Pick<EvalResultRecord, 'imageLst'>

/** Reads the waiting results of one check item at a house, the oldest first. */
export async function readHouseResults(at: HouseItem): Promise<ListedHouseRecord[]> {
  const [row] = await readRows(houseResults, resultsKey(at))
  return (row?.data ?? []).map((record) => ({ ...record, imageLst: record.images }))
}

/** Saves a result on this phone. Replaces the waiting record with the same `uid`, or else adds a record. */
export const saveHouseResult = (at: HouseItem, entered: Omit<EvalOfflineHouseRecord, 'uid'> & { uid?: string }): Promise<void> =>
  changeRows(async (rows) => {
    const row = { ...resultsRow(at), data: (await rows.find(houseResults, resultsKey(at)))?.data ?? [] }
    const earlier = row.data.find(({ uid }) => uid === entered.uid)
    // If the record was uploaded while its form was open, `sent` has the code of the stored result. The entry then changes this result
    // instead of adding another one.
    const [sent] = earlier || !entered.uid ? [] : await rows.list(sentRecords, { uid: entered.uid })
    const handleCode = earlier?.handleCode || entered.handleCode || sent?.code || ''
    const [wasListed, sending] = [earlier?.wasListed ?? entered.wasListed, earlier?.sending ?? entered.sending]
    const { seenContent } = earlier ?? entered
    const record = { ...entered, handleCode, wasListed, seenContent, uid: entered.uid || randomId(), sending }
    const count = putRecord(rows, results, row, record)
    rows.put(houseCounts, { ...resultsRow(at), data: count })
  })

/** Removes records of one check item, unless an upload is running (see `whileIdle`). The item's row stays, even without records. */
export const removeHouseResults = (at: HouseItem, uids: string[]): Promise<boolean> =>
  whileIdle(() =>
    changeRows(async (rows) => {
      const row = await rows.find(houseResults, resultsKey(at))
      if (!row) return
      const data = row.data.filter(({ uid }) => !uids.includes(uid))
      rows.put(houseResults, { ...row, data })
      rows.put(houseCounts, { ...resultsRow(at), data: data.length })
    }),
  )

/** Removes all waiting records of these houses, or of these check items at a house, unless an upload is running (see `whileIdle`). */
export const removeHouseRows = async (where: {
  assignCode: string
  pointCode: string | string[]
  assignDataCode?: string[]
}): Promise<boolean> =>
  whileIdle(() =>
    changeRows(async (rows) => {
      const unwanted = await rows.list(houseResults, where)
      for (const row of unwanted) {
        rows.remove(houseResults, row)
        rows.remove(houseCounts, { ...row, data: 0 })
      }
    }),
  )

export async function readHouseResult(at: HouseItem, uid: string): Promise<EvalOfflineHouseRecord | undefined> {
  const [row] = await readRows(houseResults, resultsKey(at))
  return row?.data.find((record) => record.uid === uid)
}

/** Changes one record, or removes it if `alter` returns undefined. `also` writes further rows in the same transaction. */
export const alterHouseResult = (
  at: HouseItem,
  uid: string,
  alter: (record: EvalOfflineHouseRecord) => EvalOfflineHouseRecord | undefined,
  also?: (rows: RowTransaction) => void,
): Promise<EvalOfflineHouseRecord | undefined> =>
  changeRows(async (rows) => {
    const altered = await alterRecord(rows, results, resultsKey(at), uid, alter)
    if (!altered) return undefined
    also?.(rows)
    if (altered.left) rows.put(houseCounts, { ...resultsRow(at), data: altered.left })
    else rows.remove(houseCounts, { ...resultsRow(at), data: 0 })
    return altered.record
  })
