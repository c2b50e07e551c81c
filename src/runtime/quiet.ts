// What the app loads by itself must not speak over what the user is reading.

import type { Look } from './look'
import { pageOfCall } from './reads'

interface Silence {
  /** No overlay either: the user goes on with what is there. */
  unseen: boolean
  /** The look at the server that these calls belong to. */
  look?: Look
  /** An empty reply counts as none, as in a look. */
  needsAnswers?: boolean
  /** Of a change: whoever sent it says how it ended. */
  isOfChange?: boolean
  isOver?: boolean
}

let silence: Silence | undefined

/**
 * Whatever `work` loads fails without a word, and with `unseen` without an overlay. The next change that the user makes
 * ends the silence.
 */
export async function quietly<Result>(
  work: () => Promise<Result>,
  { unseen = true, look, isOfChange }: Partial<Silence> = {},
): Promise<Result> {
  const around = silence?.look || silence?.isOfChange ? silence : undefined
  const own: Silence = { unseen, look: look ?? around?.look, isOfChange }
  silence = own
  try {
    return await work()
  } finally {
    own.isOver = true
    if (silence === own) silence = around?.isOver ? undefined : around
  }
}

/** The same for the calls that `begin` makes at once, and for no others meanwhile. */
export function beginQuietly<Result>(begin: () => Result, { needsAnswers }: Pick<Silence, 'needsAnswers'> = {}): Result {
  const before = silence
  silence = { unseen: true, needsAnswers }
  try {
    return begin()
  } finally {
    silence = before
  }
}

export const isQuiet = () => silence !== undefined
export const needsAnswer = () => Boolean(silence?.needsAnswers || lookOfCall()?.needsAnswers)
export const isUnseen = () => silence?.unseen === true

/** What other pages load meanwhile, as the one below does once the user goes back, is no part of it. */
export function lookOfCall(): Look | undefined {
  const look = silence?.look
  const page = pageOfCall()
  return page && page !== look?.page ? undefined : look
}

/**
 * To be called when another page comes: the user waits for what that loads, though a change may still be on its way, or the look
 * after its lost answer.
 */
export function leaveChange(): void {
  if (silence?.isOfChange || (silence?.look && !silence.look.page)) endSilence()
}

export const endSilence = () => void (silence = undefined)
