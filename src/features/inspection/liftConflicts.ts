import type { EvalLayerResult, LiftItem } from '@/common/api/evalResults'
import { alike, same } from '@/common/utils/copy'
import { mergeLines } from '@/mixins/saving/mergeLines'
import { evalCurrentProjectAssignType } from './flowKeys'
import type { ItemChange } from './liftCopy'
import type { LiftCopyItem } from './localTables'
import { aboveTyped, addStored, entryOf, type ResultEntry } from './resultRules'

// Merges a waiting change with a newer result on the server.

type Stored = Partial<LiftItem>

/** Parts of a result. The fields of one part make no sense apart, such as the code and the count of a degree. */
const parts: { fields: (keyof LiftItem)[]; says: (entry: ResultEntry) => unknown; isJoined?: true; isVerdict?: true }[] = [
  { fields: ['content'], says: ({ content }) => content.trim(), isJoined: true },
  { fields: ['imageLst'], says: ({ photos }) => photos.map(({ url }) => url), isJoined: true },
  { fields: ['buttonValue', 'button'], says: ({ buttonValue }) => buttonValue, isVerdict: true },
  { fields: ['scoreValue'], says: ({ scoreValue }) => scoreValue, isVerdict: true },
  { fields: ['suffix'], says: ({ suffix }) => suffix },
  { fields: ['selectedIssueIds', 'issues'], says: ({ issueIds }) => issueIds },
  { fields: ['degreeCode', 'degreeCount'], says: ({ degreeCode, degreeCount }) => [String(degreeCode), degreeCount] },
]

/** Returns the parts in which two versions of a result differ. */
function differing(one: Stored, other: Stored) {
  const [entry, otherEntry] = [entryOf(one), entryOf(other)]
  return parts.filter(({ says }) => !same(says(entry), says(otherEntry)))
}

/** Converts a sent result to the fields that the server returns. */
export const shownAs = (sent: EvalLayerResult, handleCode = sent.handleCode): Stored => {
  const { buttonValue, scoreValue, content, suffix, images, issueLst, degreeCode, degreeCount } = sent
  return { handleCode, buttonValue, scoreValue, content, suffix, imageLst: images, selectedIssueIds: issueLst, degreeCode, degreeCount }
}

export const isShown = (sent: EvalLayerResult, stored?: LiftItem): boolean =>
  Boolean(stored?.check && alike(stored.handleCode, sent.handleCode) && !differing(stored, shownAs(sent)).length)

/**
 * Tells whether a colleague has deleted the result on which the change is based, or recorded another one in its place. If the change
 * is a new result that was based on none, any result on the server counts as another one.
 */
const isOther = (stored: LiftItem, item: LiftCopyItem) =>
  !alike(stored.handleCode, item.handleCode) || Boolean(stored.check && item.actionType === 'add' && !item.seen)

/** Returns the verdict that counts in this project: the value of the button, or the score. */
function verdictOf(result: Stored): number {
  const { buttonValue, scoreValue } = entryOf(result)
  return evalCurrentProjectAssignType.read() === 1 ? buttonValue : scoreValue
}

/**
 * Tells whether a waiting change must be merged with the server's present result. If the change doesn't name the result on which it is
 * based (`seen`), a colleague's edits of this result go unnoticed.
 */
export function hasConflict(stored: LiftItem, item: LiftCopyItem): boolean {
  if (!item.actionType) return false
  if (isOther(stored, item)) return item.actionType !== 'delete'
  return Boolean(stored.check && item.seen && differing(stored, item.seen).length)
}

/**
 * Merges a waiting change with the newer result on the server. `wasJoined` stops the present upload, so that the user can look at the
 * merged result first.
 * - A colleague has recorded another result: its text and photos are added to those entered here. `wasJoined` is set if anything was
 *   added, or if the verdicts differ.
 * - A colleague has edited the same result: a part that only one of the two users has edited keeps this edit. If both have edited a
 *   part, texts and photos are joined; of any other part, the colleague's version counts. `wasJoined` is set if the merge changes a
 *   part that was edited here, or if the colleague's verdict is new: the verdict may not fit the text entered here.
 * - A colleague has edited a result that was deleted here: the result stays.
 * - A colleague has deleted a result that was edited here: the change is uploaded as a new result.
 */
export const mergeWithServer =
  (stored: LiftItem): ItemChange =>
  (item) => {
    if (!hasConflict(stored, item)) return item
    if (item.actionType === 'delete') return stored
    const merged = { ...item, handleCode: stored.handleCode ?? '', seen: stored.check ? stored : undefined }
    if (!stored.check) return merged
    const joining = parts.filter(({ isJoined }) => isJoined)
    const [theirs, mine] = isOther(stored, item) ? [joining, joining] : [stored, item].map((version) => differing(version, item.seen!))
    const joined: Stored = {}
    for (const part of differing(stored, item)) {
      if (!theirs!.includes(part)) continue
      const isBoth = mine!.includes(part)
      for (const field of part.fields) Object.assign(isBoth && part.isJoined ? joined : merged, { [field]: stored[field] })
      if (part.isVerdict || (isBoth && !part.isJoined)) merged.wasJoined = true
    }
    const { content = '', imageLst = [] } = merged
    const base = isOther(stored, item) ? '' : item.seen!.content
    const entry = { content: 'content' in joined ? mergeLines(content, base, stored.content) : content, photos: imageLst }
    addStored(entry, { imageLst: joined.imageLst }, aboveTyped)
    const isOtherVerdict = isOther(stored, item) && verdictOf(stored) !== verdictOf(item)
    const wasJoined = isOtherVerdict || entry.content !== content || entry.photos.length > imageLst.length
    return { ...merged, content: entry.content, imageLst: entry.photos, wasJoined: wasJoined || merged.wasJoined }
  }
