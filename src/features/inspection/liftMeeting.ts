import type { EvalLayerResult, LiftItem } from '@/common/api/evalResults'
import { alike, same } from '@/mixins/saving/copy'
import { mergeLines } from '@/mixins/saving/mergeLines'
import { evalCurrentProjectAssignType } from './flowKeys'
import type { ItemChange } from './liftCopy'
import type { LiftCopyItem } from './localTables'
import { aboveTyped, addStored, entryOf, type ResultEntry } from './resultRules'

// What becomes of a change that waits when the server has something else by then.

type Stored = Partial<LiftItem>

/** Each part of a result with its fields, which can't be read without one another. */
const parts: { fields: (keyof LiftItem)[]; says: (entry: ResultEntry) => unknown; isJoined?: true; isVerdict?: true }[] = [
  { fields: ['content'], says: ({ content }) => content.trim(), isJoined: true },
  { fields: ['imageLst'], says: ({ photos }) => photos.map(({ url }) => url), isJoined: true },
  { fields: ['buttonValue', 'button'], says: ({ buttonValue }) => buttonValue, isVerdict: true },
  { fields: ['scoreValue'], says: ({ scoreValue }) => scoreValue, isVerdict: true },
  { fields: ['suffix'], says: ({ suffix }) => suffix },
  { fields: ['selectedIssueIds', 'issues'], says: ({ issueIds }) => issueIds },
  { fields: ['degreeCode', 'degreeCount'], says: ({ degreeCode, degreeCount }) => [String(degreeCode), degreeCount] },
]

/** Those in which two versions of a result differ. */
function differing(one: Stored, other: Stored) {
  const [entry, otherEntry] = [entryOf(one), entryOf(other)]
  return parts.filter(({ says }) => !same(says(entry), says(otherEntry)))
}

/** What was sent, as the server shows it. */
export const shownAs = (sent: EvalLayerResult, handleCode = sent.handleCode): Stored => {
  const { buttonValue, scoreValue, content, suffix, images, issueLst, degreeCode, degreeCount } = sent
  return { handleCode, buttonValue, scoreValue, content, suffix, imageLst: images, selectedIssueIds: issueLst, degreeCode, degreeCount }
}

export const isShown = (sent: EvalLayerResult, stored?: LiftItem): boolean =>
  Boolean(stored?.check && alike(stored.handleCode, sent.handleCode) && !differing(stored, shownAs(sent)).length)

/** There is another result than the one that is changed, or one that wasn't seen when this was recorded as new. */
const isOther = (stored: LiftItem, item: LiftCopyItem) =>
  !alike(stored.handleCode, item.handleCode) || Boolean(stored.check && item.actionType === 'add' && !item.seen)

/** What counts of it in this project. */
function verdictOf(result: Stored): number {
  const { buttonValue, scoreValue } = entryOf(result)
  return evalCurrentProjectAssignType.read() === 1 ? buttonValue : scoreValue
}

/** Whether a change that waits has to `meet` what the server has now. Those of older versions don't tell what they were made from. */
export function hasConflict(stored: LiftItem, item: LiftCopyItem): boolean {
  if (!item.actionType) return false
  if (isOther(stored, item)) return item.actionType !== 'delete'
  return Boolean(stored.check && item.seen && differing(stored, item.seen).length)
}

/**
 * A result that a colleague has recorded meanwhile joins the one that waits, and is looked at before it is replaced, as is another
 * verdict alone. Where he has changed the same result, that is newer: only what was changed here alone stays as it is. His verdict may
 * not fit the text of this one: that is looked at, too. What he has changed isn't deleted.
 */
export const mergeWithServer =
  (stored: LiftItem): ItemChange =>
  (item) => {
    if (!hasConflict(stored, item)) return item
    if (item.actionType === 'delete') return stored
    const merged = { ...item, handleCode: stored.handleCode ?? '', seen: stored.check ? stored : undefined }
    if (!stored.check) return merged
    const joining = parts.filter(({ isJoined }) => isJoined)
    const [newer, own] = isOther(stored, item) ? [joining, joining] : [stored, item].map((version) => differing(version, item.seen!))
    const joined: Stored = {}
    for (const part of differing(stored, item)) {
      if (!newer!.includes(part)) continue
      const isBoth = own!.includes(part)
      for (const field of part.fields) Object.assign(isBoth && part.isJoined ? joined : merged, { [field]: stored[field] })
      if (part.isVerdict || (isBoth && !part.isJoined)) merged.wasJoined = true
    }
    const { content = '', imageLst = [] } = merged
    const known = isOther(stored, item) ? '' : item.seen!.content
    const entry = { content: 'content' in joined ? mergeLines(content, known, stored.content) : content, photos: imageLst }
    addStored(entry, { imageLst: joined.imageLst }, aboveTyped)
    const isOtherVerdict = isOther(stored, item) && verdictOf(stored) !== verdictOf(item)
    const wasJoined = isOtherVerdict || entry.content !== content || entry.photos.length > imageLst.length
    return { ...merged, content: entry.content, imageLst: entry.photos, wasJoined: wasJoined || merged.wasJoined }
  }
