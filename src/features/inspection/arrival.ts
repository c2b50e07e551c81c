import type { EvalFinding, EvalLayerResult, EvalResultRecord, LiftItem, PendingFinding } from '@/common/api/evalResults'
import type { SendingNote } from './localTables'
import { photosIn } from './resultRules'

// Finds a sent record among the server's records, after the response to its request got lost.

/** Content by which a sent record is recognised among the stored ones. */
export interface Traits {
  /** File names of the photos. Each upload creates new names, so equal names mean the same upload. */
  photos: string[]
  text: string
  /** All other entered values, as JSON text. */
  entered: string
}

export interface StoredTraits extends Traits {
  code: string
  /** Time of the record by the server's clock. */
  storedAt?: string
  /** Name of the author; undefined if the server doesn't return a name. */
  author?: string
}

const fileName = (url: string) =>
  url
    .replace(/[?#!].*$/, '')
    .split('/')
    .pop()!
const namesOf = (photos?: { url: string }[]) =>
  photosIn(photos)
    .map(({ url }) => fileName(url))
    .sort()

const traits = (images: { url: string }[] | undefined, text: string | undefined, ...entered: unknown[]): Traits => ({
  photos: namesOf(images),
  text: (text ?? '').trim(),
  entered: JSON.stringify(entered),
})

const resultTraits = (
  images: { url: string }[] | undefined,
  text: string | undefined,
  button = 0,
  score = 0,
  issues: string[] = [],
  suffix = '',
) => traits(images, text, Number(button), Number(score), issues.map(String).sort(), suffix)

export const traitsOfSent = ({ images, content, buttonValue, scoreValue, issueLst, suffix }: EvalLayerResult): Traits =>
  resultTraits(images, content, buttonValue, scoreValue, issueLst, suffix)

type StoredResult = Partial<EvalResultRecord & LiftItem>

export const traitsOfResult = (result: StoredResult, code: string): StoredTraits => ({
  ...resultTraits(
    result.imageLst,
    result.content,
    result.buttonValue ?? result.button?.value,
    result.scoreValue,
    result.selectedIssueIds,
    result.suffix,
  ),
  code,
  storedAt: result.doneTime,
  author: result.doneUserName,
})

export const traitsOfFinding = ({ images, content }: EvalFinding): Traits => traits(images, content)
export const traitsOfPending = ({ code, createTime, imageLst, content }: PendingFinding): StoredTraits => ({
  ...traits(imageLst, content),
  code,
  storedAt: createTime,
})

const isSame = (one: string[], other: string[]) => one.join('\n') === other.join('\n')

/**
 * Returns the stored records that look like the sent one, the oldest first. Another record may have the same photos, so the text must
 * match, too. Without photos, all entered values must match.
 */
export const alikeOf = (sent: Traits, stored: StoredTraits[]): StoredTraits[] =>
  stored
    .filter(
      ({ photos, text, entered }) => isSame(photos, sent.photos) && text === sent.text && (photos.length > 0 || entered === sent.entered),
    )
    .reverse()
    .sort((one, other) => (one.storedAt ?? '').localeCompare(other.storedAt ?? ''))

/**
 * Finds the sent record among the stored records, and returns it only if there is no doubt:
 * - A record with photos has the same photos and the same text.
 * - A record without photos has the same entered values. It is also new since the request (`codesBefore`), and comes from no other
 *   record of this phone (`isTaken`). If the server names authors, its author is the sender.
 *
 * In doubt, the record is sent again, in some cases after a question to the user: a duplicate can be deleted, but a lost record can't
 * be restored.
 */
export const findArrived = (
  sent: Traits,
  stored: StoredTraits[],
  { name, codesBefore }: Pick<SendingNote<unknown>, 'name' | 'codesBefore'>,
  isTaken: (code: string) => boolean,
): StoredTraits | undefined =>
  alikeOf(sent, stored).find(
    ({ photos, author = name, code }) =>
      photos.length > 0 || (codesBefore && !codesBefore.includes(code) && author === name && !isTaken(code)),
  )

/**
 * Tells whether the server has a record that may be the sent one, edited by a colleague since: `findArrived` doesn't recognise such a
 * record. The record must have one of the sent photos or, if none were sent, be new since the request. Records that match another
 * attempt of the form (`others`) don't count.
 */
export const mayBeChanged = (
  sent: Traits,
  stored: StoredTraits[],
  { codesBefore = [] }: Pick<SendingNote<unknown>, 'codesBefore'>,
  others: Traits[],
) =>
  stored
    .filter(({ code, photos }) => (sent.photos.length ? photos.some((name) => sent.photos.includes(name)) : !codesBefore.includes(code)))
    .some((entry) => !others.some((other) => alikeOf(other, [entry]).length))
