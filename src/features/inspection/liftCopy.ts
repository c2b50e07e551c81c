import type { LiftGroup, LiftItem } from '@/common/api/evalResults'
import { isRemoteUrl } from '@/common/utils/imageTools'
import { alike } from '@/mixins/saving/copy'
import type { LiftCopyGroup, LiftCopyItem } from './localTables'
import { seenOf } from './resultRules'

// How changes mark the items of a lift's copy, until they are uploaded.

/** What a form says about an item. */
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

export type ItemChange = (item: LiftCopyItem) => LiftCopyItem

/** The stored result that a change here is made from. */
const seenIn = (item: LiftCopyItem) => (item.actionType ? item.seen : item.check ? item : undefined)

/** The same for the form that was opened with this item: the copy may have taken over a newer tree since. */
const seenWith = (opened: LiftCopyItem) => (opened.check ? (opened.actionType ? withoutMark(opened) : seenOf(opened)) : undefined)

/** The stored verdict's button would go on saying what was there before. */
const entered = (entry: LiftEntry) => ({ ...entry, button: undefined })

/** Saved on this phone. What was deleted and is recorded again changes the stored result: its code stays. */
export const recordedHere =
  (entry: LiftEntry, editing: boolean, recordedBy = '', opened?: LiftCopyItem): ItemChange =>
  ({ wasJoined: _seen, ...item }) => ({
    ...item,
    ...entered(entry),
    recordedBy,
    check: true,
    seen: opened && !item.actionType ? seenWith(opened) : seenIn(item),
    actionType: item.actionType === 'delete' ? 'edit' : (item.actionType ?? (editing ? 'edit' : 'add')),
  })

/** Saved on the server, which answered the code. */
export const recordedThere =
  (entry: LiftEntry, handleCode: string): ItemChange =>
  (item) => ({ ...withoutMark(item), ...entered(entry), check: true, handleCode })

/** A result that never left this phone is simply gone; one that may have is deleted on the server too. */
export const deletedHere =
  (recordedBy = ''): ItemChange =>
  (item) => {
    const neverSent = item.actionType === 'add' && !item.sending && !item.seen
    return {
      ...withoutKeptPhotos(neverSent ? withoutMark(item) : { ...item, actionType: 'delete', recordedBy, seen: seenIn(item) }),
      check: false,
    }
  }

export const deletedThere =
  (handleCode: string): ItemChange =>
  (item) => ({ ...withoutKeptPhotos(withoutMark(item)), check: false, handleCode })

/** The change doesn't go to the server any more. */
const discarded: ItemChange = (item) => ({ ...withoutKeptPhotos(withoutMark(item)), check: false })

/** The server has the change. */
export const uploaded =
  (handleCode: string): ItemChange =>
  (item) =>
    item.actionType === 'delete' ? deletedThere(handleCode)(item) : { ...withoutMark(item), handleCode }

function withoutMark(marked: LiftCopyItem): LiftCopyItem {
  const { actionType: _mark, sending: _note, recordedBy: _author, wasJoined: _joined, seen: _seen, earlier: _earlier, ...item } = marked
  return item
}

const withoutKeptPhotos = (item: LiftCopyItem): LiftCopyItem => ({
  ...item,
  imageLst: item.imageLst?.filter(({ url }) => isRemoteUrl(url)),
})

export const groupOf = <Group extends LiftGroup>(groups: Group[], code: string) =>
  groups.find(({ subList }) => subList.some((item) => item.code === code))
export const itemOf = <Item extends LiftItem>(groups: LiftGroup<Item>[], code: string) =>
  groupOf(groups, code)?.subList.find((item) => item.code === code)

/** Alters the items of that code. A group counts those with a result, as far as it `counts` this change. */
export function changeItem(groups: LiftCopyGroup[], code: string, change: ItemChange, counts = true): LiftCopyGroup[] {
  return groups.map((group) => {
    if (!group.subList.some((item) => item.code === code)) return group
    const subList = group.subList.map((item) => (item.code === code ? change(item) : item))
    return counts ? recount(group, subList) : { ...group, subList }
  })
}

const checked = (items: LiftCopyItem[]) => items.filter(({ check }) => check).length
const recount = (group: LiftCopyGroup, subList: LiftCopyItem[]): LiftCopyGroup => ({
  ...group,
  subList,
  finish: Math.max(0, (group.finish ?? 0) + checked(subList) - checked(group.subList)),
})

/** Gives up the changes of these items. A group that is given up as a whole loses its other results too, until its next tree comes. */
export const discardChanges = (groups: LiftCopyGroup[], codes: string[], groupCodes: string[]): LiftCopyGroup[] =>
  groups.map((group) => ({
    ...group,
    subList: group.subList.map((item) => (groupCodes.includes(group.assignDataCode) || codes.includes(item.code) ? discarded(item) : item)),
  }))

/** With a change that the server doesn't have yet. */
export const waitingItems = (groups: LiftCopyGroup[]): LiftCopyItem[] =>
  groups.reduce<LiftCopyItem[]>((items, { subList }) => items.concat(subList.filter(({ actionType }) => actionType)), [])

/** The tree of one top item as the server has it now. Items with a waiting change keep it. */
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
  // The project doesn't check these any more; what was recorded still waits.
  for (const group of own) {
    const left = group.subList.filter(({ code }) => waiting.has(code))
    const place = renewed.findIndex(({ assignDataCode }) => assignDataCode === group.assignDataCode)
    if (left.length && place < 0) renewed.push(recount({ ...group, finish: 0, total: left.length, subList: [] }, left))
    else if (left.length) renewed[place] = recount(renewed[place], [...renewed[place].subList, ...left])
  }
  return [...copy.filter((group) => group.topAssignDataCode !== topAssignDataCode), ...renewed]
}

/** While an upload is open, only its question may say which result the item stands for. */
function keepChange(changed: LiftCopyItem, fresh: LiftCopyItem): LiftCopyItem {
  if (changed.sending) return changed
  const isOther = changed.handleCode && !alike(changed.handleCode, fresh.handleCode)
  if (changed.actionType === 'delete') return !fresh.handleCode || isOther ? fresh : { ...changed, handleCode: fresh.handleCode }
  // A colleague's result isn't changed unseen: right before the upload it joins this one.
  return { ...changed, handleCode: fresh.check ? changed.handleCode : fresh.handleCode }
}
