import dayjs from 'dayjs'
import type { EvalFinding, EvalLayerResult, EvalResultRecord, LiftItem, PendingFinding } from '@/common/api/evalResults'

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
  /** "YYYY-MM-DD HH:mm:ss" by the server's clock. */
  storedAt?: string
  /** Undefined where the server doesn't tell. */
  author?: string
}

export interface Sender {
  /** When it was sent, by the phone's clock. */
  at: string
  name: string
  /** Whether that record is known to stand for another one of this phone. */
  isTaken(code: string): boolean
}

const clocksDiffer = { minutes: 5 }

const fileName = (url: string) => url.replace(/[?#!].*$/, '').split('/').pop()!
const namesOf = (photos?: { url: string }[]) => (photos ?? []).map(({ url }) => fileName(url)).sort()

const traits = (images: { url: string }[] | undefined, text: string | undefined, ...entered: unknown[]): Traits =>
  ({ photos: namesOf(images), text: (text ?? '').trim(), entered: JSON.stringify(entered) })

const resultTraits = (
  images: { url: string }[] | undefined, text: string | undefined, button = 0, score = 0, issues: string[] = [], suffix = '',
) => traits(images, text, Number(button), Number(score), issues.map(String).sort(), suffix)

export const traitsOfSent = ({ images, content, buttonValue, scoreValue, issueLst, suffix }: EvalLayerResult): Traits =>
  resultTraits(images, content, buttonValue, scoreValue, issueLst, suffix)

type StoredResult = Partial<EvalResultRecord & LiftItem>

export const traitsOfResult = (result: StoredResult, code: string): StoredTraits => ({
  ...resultTraits(result.imageLst, result.content, result.buttonValue ?? result.button?.value, result.scoreValue, result.selectedIssueIds, result.suffix),
  code,
  storedAt: result.doneTime,
  author: result.doneUserName,
})

export const traitsOfFinding = ({ images, content }: EvalFinding): Traits => traits(images, content)
export const traitsOfPending = ({ code, createTime, imageLst, content }: PendingFinding): StoredTraits =>
  ({ ...traits(imageLst, content), code, storedAt: createTime })

const isSame = (one: string[], other: string[]) => one.join('\n') === other.join('\n')

/**
 * The one that was sent. Photos and text together prove it: other records may have taken a photo over. Without photos
 * everything must agree, in a record of this user's since then. In doubt it isn't there: a double can be deleted, a lost
 * record can't be found.
 */
export function findArrived(sent: Traits, stored: StoredTraits[], { at, name, isTaken }: Sender): StoredTraits | undefined {
  const since = dayjs(at).subtract(clocksDiffer.minutes, 'minute').format('YYYY-MM-DD HH:mm:ss')
  return stored.find(({ photos, text, entered, storedAt = '', author = name, code }) => {
    if (!isSame(photos, sent.photos) || text !== sent.text) return false
    return photos.length > 0 || (entered === sent.entered && storedAt >= since && author === name && !isTaken(code))
  })
}
