import type { EvalFinding, EvalLayerResult, EvalResultRecord, LiftItem, PendingFinding } from '@/common/api/evalResults'
import type { SendingNote } from './localTables'

// Whether a record whose answer got lost is among those that the server has.

/** What a record is known by. */
export interface Traits {
  /** Names of the photos' files: each upload gives new ones. */
  photos: string[]
  text: string
  /** Everything else that was entered. */
  entered: string
}

export interface StoredTraits extends Traits {
  code: string
  /** By the server's clock. */
  storedAt?: string
  /** Undefined where the server doesn't tell. */
  author?: string
}

const fileName = (url: string) =>
  url
    .replace(/[?#!].*$/, '')
    .split('/')
    .pop()!
const namesOf = (photos?: { url: string }[]) => (photos ?? []).map(({ url }) => fileName(url)).sort()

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

/** Those that look like what was sent, the oldest first. Photos and text together prove it: other records may have taken a photo over. */
export const alikeOf = (sent: Traits, stored: StoredTraits[]): StoredTraits[] =>
  stored
    .filter(
      ({ photos, text, entered }) => isSame(photos, sent.photos) && text === sent.text && (photos.length > 0 || entered === sent.entered),
    )
    .reverse()
    .sort((one, other) => (one.storedAt ?? '').localeCompare(other.storedAt ?? ''))

/**
 * The one that was sent. Without photos it must have come since then, under the name of whoever sent it, and stand for no
 * other record of this phone. In doubt it isn't there: a double can be deleted, a lost record can't be found.
 */
export const findArrived = (
  sent: Traits,
  stored: StoredTraits[],
  { name, alike }: Pick<SendingNote<unknown>, 'name' | 'alike'>,
  isTaken: (code: string) => boolean,
): StoredTraits | undefined =>
  alikeOf(sent, stored).find(
    ({ photos, author = name, code }) => photos.length > 0 || (alike && !alike.includes(code) && author === name && !isTaken(code)),
  )

/** Whether something new is there that reads like nothing that was sent. Photos tell it from the work of others. */
export const mayBeChanged = (sent: Traits, stored: StoredTraits[], { alike = [] }: Pick<SendingNote<unknown>, 'alike'>, others: Traits[]) =>
  stored
    .filter(({ code, photos }) => (sent.photos.length ? photos.some((name) => sent.photos.includes(name)) : !alike.includes(code)))
    .some((entry) => !others.some((other) => alikeOf(other, [entry]).length))
