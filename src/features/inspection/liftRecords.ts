import type { LiftGroup } from '@/common/api/evalResults'
import { alike } from '@/mixins/saving/copy'
import {
  changeItem,
  deletedHere,
  deletedThere,
  discardChanges,
  groupOf,
  itemOf,
  type LiftEntry,
  recordedHere,
  recordedThere,
  renewCopy,
  waitingItems,
} from './liftCopy'
import { mergeWithServer } from './liftMeeting'
import { type RowTransaction, changeRows, inPassing, readRows } from './localStore'
import { type LiftCopyGroup, type LiftCopyItem, type LiftTreeRow, liftTrees } from './localTables'
import { userName } from './team'
import { whileIdle } from './uploadQueue'

/** A lift of a project. `pointCode` is its own. */
export interface Lift {
  assignCode: string
  pointCode: string
}

const treeOf = ({ assignCode, pointCode }: Lift, type: LiftTreeRow['type']) => ({ assignCode, pointCode, type })

/** The check items below one top item, as last fetched and as they are worked on. Undefined: there are none yet. */
export async function readLiftTrees({ assignCode, pointCode }: Lift, topAssignDataCode: string) {
  const rows = await readRows(liftTrees, { assignCode, pointCode })
  const groupsOf = (type: LiftTreeRow['type']) =>
    rows.find((row) => row.type === type)?.data.filter((group) => group.topAssignDataCode === topAssignDataCode)
  return { online: groupsOf('online'), offline: groupsOf('offline') }
}

/** Grows with each record that is changed: a tree that was asked for before may be older than what was saved. */
let changes = 0
export const countOfChanges = () => changes

/** To be called with each tree that the server gives. The copy takes it over, except where a change waits. */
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

/** The copy comes into being with its first use. Rejects for a lift that was never opened with a network. */
async function findCopy(rows: RowTransaction, lift: Lift): Promise<LiftTreeRow> {
  const copy = (await rows.find(liftTrees, treeOf(lift, 'offline'))) ?? (await rows.find(liftTrees, treeOf(lift, 'online')))
  if (!copy) throw new Error('no check items of this lift on this phone')
  return { ...copy, type: 'offline' }
}

/** Alters one item of the copy and gives it as it is then. `counts`: its group counts the change; `also` is written in the same step. */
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

/** All check items of the lift that are worked on, whichever top item they belong to. Undefined: there are none yet. */
export async function readLiftCopy({ assignCode, pointCode }: Lift): Promise<LiftCopyGroup[] | undefined> {
  const [copy] = await readRows(liftTrees, { assignCode, pointCode, type: 'offline' })
  return copy?.data
}

/** The top item whose flow the check item belongs to. */
export const topItemOf = async (lift: Lift, code: string): Promise<string> =>
  groupOf((await readLiftCopy(lift)) ?? [], code)?.topAssignDataCode ?? ''

export const readLiftItem = async (lift: Lift, code: string): Promise<LiftCopyItem | undefined> =>
  itemOf((await readLiftCopy(lift)) ?? [], code)

/**
 * A listed item as it is now, for its form: an upload may have taken its photos off this phone since it was listed. Where the list shows
 * what the server has, that joins a result that waits here.
 */
export async function freshLiftItem(lift: Lift, listed: LiftCopyItem): Promise<LiftCopyItem> {
  const item = await inPassing(readLiftItem(lift, listed.code))
  // Whoever has given up a change knows nothing more of what the server has.
  if (item && !item.actionType && !item.check && alike(item.handleCode, listed.handleCode)) return listed
  if (!item?.actionType || listed.actionType) return item ?? listed
  // Older records don't tell what they were made from.
  return item.actionType === 'delete' ? listed : { seen: listed, ...mergeWithServer(listed)(item) }
}

/** How many changes of the lift wait for their upload. */
export const countLiftChanges = async (lift: Lift): Promise<number> => waitingItems((await readLiftCopy(lift)) ?? []).length

/**
 * A result that waits on this phone. `editing`: the item had one before. `sending`: the server may have it already. `opened`: what
 * its form began with.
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
  const record = recordedHere(entry, editing, recordedBy, opened)
  const saved = await changeLiftItem(lift, code, (item) => ({ ...record(item), sending: sending ?? item.sending }))
  if (!saved) throw new Error('the lift has no such check item')
}

export const deleteLiftResult = async (lift: Lift, code: string): Promise<void> =>
  void (await changeLiftItem(lift, code, deletedHere(userName())))

/** Bring the copy in line with what the server has taken: without a network it is all that shows. */
export const mirrorLiftResult = (lift: Lift, code: string, entry: LiftEntry, handleCode: string) =>
  changeLiftItem(lift, code, recordedThere(entry, handleCode))
export const mirrorLiftDeletion = (lift: Lift, code: string, handleCode: string) => changeLiftItem(lift, code, deletedThere(handleCode))

/** Gives up changes that wait, of these items and whole groups. See `whileIdle`. */
export const discardLiftChanges = (lift: Lift, codes: string[], groupCodes: string[]): Promise<boolean> =>
  whileIdle(() =>
    changeRows(async (rows) => {
      const copy = await findCopy(rows, lift)
      rows.put(liftTrees, { ...copy, data: discardChanges(copy.data, codes, groupCodes) })
    }),
  )
