import type { LiftGroup, LiftItem } from '@/common/api/evalResults'
import { alike } from '@/common/utils/copy'
import { isRemoteUrl } from '@/common/utils/imageTools'
import type { LiftCopyGroup, LiftCopyItem } from './localTables'
import { seenOf } from './resultRules'

// Changes of check items in a lift's copy on this phone. An item has a mark (`actionType`) while its change waits for the upload.

/** Fields of a check item that a form fills in. */
export type LiftEntry = Pick<
  LiftCopyItem,
  | 'buttonValue'
  | 'scoreValue'
  | 'content'
  | 'suffix'
  | 'imageLst'
  | 'issues'
  | 'selectedIssueIds'
  | 'latitude'
  | 'longitude'
  | 'degreeCode'
  | 'degreeLabel'
  | 'degreeUnit'
  | 'degreeCount'
>

/** Returns the changed item, and writes nothing: `changeLiftItem` writes the item. */
export type ItemChange = (item: LiftCopyItem) => LiftCopyItem

/** Returns the stored result on which a change made now is based. Undefined: none is known. */
const seenIn = (item: LiftCopyItem) => (item.actionType ? item.seen : item.check ? item : undefined)

/**
 * Returns the stored result on which a form is based. Reads this result from the item with which the form was opened (`opened`),
 * because the copy may have been renewed since.
 */
const seenWith = (opened: LiftCopyItem) => (opened.check ? (opened.actionType ? withoutMark(opened) : seenOf(opened)) : undefined)

/** Returns the entered fields, and clears the stored `button`: the button would still show the earlier verdict. */
const entered = (entry: LiftEntry) => ({ ...entry, button: undefined })

/**
 * Change of an item whose result is recorded on this phone. If a deletion of the stored result still waits for its upload, the upload
 * will change the stored result instead of deleting it.
 */
export const asRecordedHere =
  (entry: LiftEntry, editing: boolean, recordedBy = '', opened?: LiftCopyItem): ItemChange =>
  ({ wasJoined: _seen, ...item }) => ({
    ...item,
    ...entered(entry),
    recordedBy,
    check: true,
    seen: opened && !item.actionType ? seenWith(opened) : seenIn(item),
    actionType: item.actionType === 'delete' ? 'edit' : (item.actionType ?? (editing ? 'edit' : 'add')),
  })

/** Change of an item whose result the server has stored under `handleCode`. */
export const asRecordedThere =
  (entry: LiftEntry, handleCode: string): ItemChange =>
  (item) => ({ ...withoutMark(item), ...entered(entry), check: true, handleCode })

/** Change of an item whose result is deleted on this phone. The deletion waits for its upload, unless the result was never sent. */
export const asDeletedHere =
  (recordedBy = ''): ItemChange =>
  (item) => {
    const neverSent = item.actionType === 'add' && !item.sending && !item.seen
    return {
      ...withoutKeptPhotos(neverSent ? withoutMark(item) : { ...item, actionType: 'delete', recordedBy, seen: seenIn(item) }),
      check: false,
    }
  }

/** Change of an item whose result the server has deleted. */
export const asDeletedThere =
  (handleCode: string): ItemChange =>
  (item) => ({ ...withoutKeptPhotos(withoutMark(item)), check: false, handleCode })

/** Discards a waiting change. The item shows no result until the check items load from the server again. */
const discarded: ItemChange = (item) => ({ ...withoutKeptPhotos(withoutMark(item)), check: false })

/** Clears the mark of a change that has reached the server. */
export const uploaded =
  (handleCode: string): ItemChange =>
  (item) =>
    item.actionType === 'delete' ? asDeletedThere(handleCode)(item) : { ...withoutMark(item), handleCode }

function withoutMark(marked: LiftCopyItem): LiftCopyItem {
  const { actionType: _mark, sending: _note, recordedBy: _author, wasJoined: _joined, seen: _seen, earlier: _earlier, ...item } = marked
  return item
}

const withoutKeptPhotos = (item: LiftCopyItem): LiftCopyItem => ({
  ...item,
  imageLst: item.imageLst?.filter(({ url }) => isRemoteUrl(url)),
})

export const groupOf = <Group extends LiftGroup>(groups: Group[], code: string) =>
  groups.find(({ subList }) => subList.some((item) => alike(item.code, code)))
export const itemOf = <Item extends LiftItem>(groups: LiftGroup<Item>[], code: string) =>
  groupOf(groups, code)?.subList.find((item) => alike(item.code, code))

/** Alters the items with this code. With `counts`, the group's number of finished items is updated, too. */
export function changeItem(groups: LiftCopyGroup[], code: string, change: ItemChange, counts = true): LiftCopyGroup[] {
  return groups.map((group) => {
    if (!group.subList.some((item) => alike(item.code, code))) return group
    const subList = group.subList.map((item) => (alike(item.code, code) ? change(item) : item))
    return counts ? recount(group, subList) : { ...group, subList }
  })
}

const checked = (items: LiftCopyItem[]) => items.filter(({ check }) => check).length
const recount = (group: LiftCopyGroup, subList: LiftCopyItem[]): LiftCopyGroup => ({
  ...group,
  subList,
  finish: Math.max(0, (group.finish ?? 0) + checked(subList) - checked(group.subList)),
})

/**
 * Discards the waiting changes of these items and of whole groups (`groupCodes`). These items, and all items of these groups, show no
 * result until the check items load from the server again.
 */
export const discardChanges = (groups: LiftCopyGroup[], codes: string[], groupCodes: string[]): LiftCopyGroup[] =>
  groups.map((group) => ({
    ...group,
    subList: group.subList.map((item) => (groupCodes.includes(group.assignDataCode) || codes.includes(item.code) ? discarded(item) : item)),
  }))

/** Returns the items whose change still waits for its upload. */
export const waitingItems = (groups: LiftCopyGroup[]): LiftCopyItem[] =>
  groups.reduce<LiftCopyItem[]>((items, { subList }) => items.concat(subList.filter(({ actionType }) => actionType)), [])

/**
 * Replaces the tree of one top item by the server's present tree. Waiting changes stay, unless they delete a result that the server no
 * longer has.
 */
export function renewCopy(copy: LiftCopyGroup[], fresh: LiftCopyGroup[], topAssignDataCode: string): LiftCopyGroup[] {
  const own = copy.filter((group) => group.topAssignDataCode === topAssignDataCode)
  const waiting = new Map(waitingItems(own).map((item) => [item.code, item]))
  const renewed = fresh.map((group) => {
    const subList = group.subList.map((item) => {
      const changed = waiting.get(item.code)
      waiting.delete(item.code)
      return changed ? keepChange(changed, item) : item
    })
    return recount(group, subList)
  })
  // The project no longer checks these items, but their changes still wait for the upload.
  for (const group of own) {
    const left = group.subList.filter(({ code }) => waiting.has(code))
    const place = renewed.findIndex(({ assignDataCode }) => assignDataCode === group.assignDataCode)
    if (left.length && place < 0) renewed.push(recount({ ...group, finish: 0, total: left.length, subList: [] }, left))
    else if (left.length) renewed[place] = recount(renewed[place], [...renewed[place].subList, ...left])
  }
  return [...copy.filter((group) => group.topAssignDataCode !== topAssignDataCode), ...renewed]
}

/**
 * Adapts a waiting change to the server's present item. A deletion is dropped if the server no longer has the result. A pending change
 * stays as it is: the next upload asks for its outcome.
 */
function keepChange(changed: LiftCopyItem, fresh: LiftCopyItem): LiftCopyItem {
  if (changed.sending) return changed
  const isOther = changed.handleCode && !alike(changed.handleCode, fresh.handleCode)
  if (changed.actionType === 'delete') return !fresh.handleCode || isOther ? fresh : { ...changed, handleCode: fresh.handleCode }
  // If the server has a result, the change keeps the code that it had. If this code differs from the code on the server, a colleague
  // has recorded another result, and `mergeWithServer` merges both right before the upload.
  return { ...changed, handleCode: fresh.check ? changed.handleCode : fresh.handleCode }
}
