import type { LiftGroup } from '@/common/api/evalResults'
import { alike } from '@/common/utils/copy'
import {
  asDeletedHere,
  asDeletedThere,
  asRecordedHere,
  asRecordedThere,
  changeItem,
  discardChanges,
  groupOf,
  itemOf,
  type LiftEntry,
  renewCopy,
  waitingItems,
} from './liftCopy'
import { mergeWithServer } from './liftConflicts'
import { changeRows, readRows, type RowTransaction, waitBriefly } from './localStore'
import { type LiftCopyGroup, type LiftCopyItem, type LiftTreeRow, liftTrees } from './localTables'
import { userName } from './team'
import { whileIdle } from './uploadQueue'

/** A lift of a project. `pointCode` is the code of the lift. */
export interface Lift {
  assignCode: string
  pointCode: string
}

const treeOf = ({ assignCode, pointCode }: Lift, type: LiftTreeRow['type']) => ({ assignCode, pointCode, type })

/**
 * Returns the check items below one top item: `online` as last loaded, `offline` with this phone's changes. Undefined: none stored.
 */
export async function readLiftTrees({ assignCode, pointCode }: Lift, topAssignDataCode: string) {
  const rows = await readRows(liftTrees, { assignCode, pointCode })
  const groupsOf = (type: LiftTreeRow['type']) =>
    rows.find((row) => row.type === type)?.data.filter((group) => group.topAssignDataCode === topAssignDataCode)
  return { online: groupsOf('online'), offline: groupsOf('offline') }
}

/** Number of changes so far. If the number rises while a tree is being requested, the response may be older than the saved data. */
let changes = 0
export const countOfChanges = () => changes

/** Stores a tree that the server has returned. The `offline` copy gets the new items, too, but keeps its waiting changes. */
export function keepLiftTree(lift: Lift, topAssignDataCode: string, groups: LiftGroup[]): Promise<void> {
  const fresh: LiftCopyGroup[] = groups.map((group) => ({ ...group, topAssignDataCode }))
  return changeRows(async (rows) => {
    const stored = await rows.find(liftTrees, treeOf(lift, 'online'))
    const others = stored?.data.filter((group) => group.topAssignDataCode !== topAssignDataCode) ?? []
    rows.put(liftTrees, { ...treeOf(lift, 'online'), data: [...others, ...fresh] })
    const copy = await rows.find(liftTrees, treeOf(lift, 'offline'))
    if (copy) rows.put(liftTrees, { ...copy, data: renewCopy(copy.data, fresh, topAssignDataCode) })
  })
}

/** Returns the lift's copy, or the last loaded tree if there is no copy yet. Rejects if the lift was never opened with a network. */
async function findCopy(rows: RowTransaction, lift: Lift): Promise<LiftTreeRow> {
  const copy = (await rows.find(liftTrees, treeOf(lift, 'offline'))) ?? (await rows.find(liftTrees, treeOf(lift, 'online')))
  if (!copy) throw new Error('no check items of this lift on this phone')
  return { ...copy, type: 'offline' }
}

/**
 * Alters one item of the copy and returns the new item. `counts`: updates the group's number of finished items, too; `also`: writes
 * further rows in the same transaction.
 */
export function changeLiftItem(
  lift: Lift,
  code: string,
  change: (item: LiftCopyItem) => LiftCopyItem,
  { counts = true, also }: { counts?: boolean; also?: (rows: RowTransaction) => void } = {},
): Promise<LiftCopyItem | undefined> {
  changes++
  return changeRows(async (rows) => {
    const copy = await findCopy(rows, lift)
    const data = changeItem(copy.data, code, change, counts)
    rows.put(liftTrees, { ...copy, data })
    also?.(rows)
    return itemOf(data, code)
  })
}

/** Returns the lift's copy, with the check items of all top items. Undefined: there is no copy yet. */
export async function readLiftCopy({ assignCode, pointCode }: Lift): Promise<LiftCopyGroup[] | undefined> {
  const [copy] = await readRows(liftTrees, { assignCode, pointCode, type: 'offline' })
  return copy?.data
}

/** Returns the code of the top item above a check item. Empty: there is no copy with this item. */
export const topItemOf = async (lift: Lift, code: string): Promise<string> =>
  groupOf((await readLiftCopy(lift)) ?? [], code)?.topAssignDataCode ?? ''

export const readLiftItem = async (lift: Lift, code: string): Promise<LiftCopyItem | undefined> =>
  itemOf((await readLiftCopy(lift)) ?? [], code)

/**
 * Returns the item with which a form opens: the one in the phone's copy, since the listed item may still name photos that an upload
 * has removed from this phone. If the list comes from the server, a waiting change in the copy is merged with the listed item; a
 * waiting deletion is ignored.
 */
export async function freshLiftItem(lift: Lift, listed: LiftCopyItem): Promise<LiftCopyItem> {
  const item = await waitBriefly(readLiftItem(lift, listed.code))
  // After a discarded change the copy shows no result, though the server may have one: the listed item counts.
  if (item && !item.actionType && !item.check && alike(item.handleCode, listed.handleCode)) return listed
  if (!item?.actionType || listed.actionType) return item ?? listed
  // Without `seen`, the listed item counts as the result on which the change is based.
  return item.actionType === 'delete' ? listed : { seen: listed, ...mergeWithServer(listed)(item) }
}

/** Returns the number of changes of the lift that wait for their upload. */
export const countLiftChanges = async (lift: Lift): Promise<number> => waitingItems((await readLiftCopy(lift)) ?? []).length

/**
 * Saves a result on this phone until its upload. `editing`: the item had a result before. `sending`: note of a request that may have
 * reached the server. `opened`: the item with which the form was opened.
 */
export async function saveLiftResult(
  lift: Lift,
  code: string,
  entry: LiftEntry,
  editing: boolean,
  sending?: LiftCopyItem['sending'],
  recordedBy = userName(),
  opened?: LiftCopyItem,
): Promise<void> {
  const record = asRecordedHere(entry, editing, recordedBy, opened)
  const saved = await changeLiftItem(lift, code, (item) => ({ ...record(item), sending: sending ?? item.sending }))
  if (!saved) throw new Error('the lift has no such check item')
}

export const deleteLiftResult = async (lift: Lift, code: string): Promise<void> =>
  void (await changeLiftItem(lift, code, asDeletedHere(userName())))

/** Updates the copy after the server has stored or deleted a result: without a network, pages show only the copy. */
export const mirrorLiftResult = (lift: Lift, code: string, entry: LiftEntry, handleCode: string) =>
  changeLiftItem(lift, code, asRecordedThere(entry, handleCode))
export const mirrorLiftDeletion = (lift: Lift, code: string, handleCode: string) => changeLiftItem(lift, code, asDeletedThere(handleCode))

/**
 * Discards the waiting changes of these items and of whole groups. During an upload nothing is discarded, and the function returns
 * false.
 */
export const discardLiftChanges = (lift: Lift, codes: string[], groupCodes: string[]): Promise<boolean> =>
  whileIdle(() =>
    changeRows(async (rows) => {
      const copy = await findCopy(rows, lift)
      rows.put(liftTrees, { ...copy, data: discardChanges(copy.data, codes, groupCodes) })
    }),
  )
