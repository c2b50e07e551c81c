// Silences requests, mostly loads that the app makes by itself: the toasts of these loads must not cover what the user is reading.

import type { Look } from './look'
import { pageOfCall } from './reads'

interface Silence {
  /** An overlay still covers the page during these requests. Without it, the user can go on with the data on the page. */
  showsOverlay: boolean
  /** Look to which the requests belong. */
  look?: Look
  /** Counts an empty response as lost, like `needsAnswers` of a look. */
  needsAnswers?: boolean
  /** Marks the silence of a change that is being sent: the code that sends the change reports the outcome itself. */
  isOfChange?: boolean
  isOver?: boolean
}

let silence: Silence | undefined

/**
 * Runs `work` without toasts for failed requests and, unless `showsOverlay` is set, without overlays. The silence ends earlier if
 * `endSilence` is called meanwhile, for instance because the user makes a change.
 */
export async function quietly<Result>(
  work: () => Promise<Result>,
  { showsOverlay = false, look, isOfChange }: Partial<Silence> = {},
): Promise<Result> {
  const around = silence?.look || silence?.isOfChange ? silence : undefined
  const own: Silence = { showsOverlay, look: look ?? around?.look, isOfChange }
  silence = own
  try {
    return await work()
  } finally {
    own.isOver = true
    if (silence === own) silence = around?.isOver ? undefined : around
  }
}

/**
 * Silences the requests that `begin` sends before it returns, each until its response. Not silenced: requests that `begin` sends after
 * an `await`, and requests of other code.
 */
export function beginQuietly<Result>(begin: () => Result, { needsAnswers }: Pick<Silence, 'needsAnswers'> = {}): Result {
  const before = silence
  silence = { showsOverlay: false, needsAnswers }
  try {
    return begin()
  } finally {
    silence = before
  }
}

export const isQuiet = () => silence !== undefined
export const needsAnswer = () => Boolean(silence?.needsAnswers || lookOfCall()?.needsAnswers)
export const mayShowOverlay = () => !silence || silence.showsOverlay

/**
 * Returns the look to which the present request belongs. Requests of other pages don't belong to the look, for instance when the
 * user goes back and the page below loads again.
 */
export function lookOfCall(): Look | undefined {
  const look = silence?.look
  const page = pageOfCall()
  return page && page !== look?.page ? undefined : look
}

/**
 * Ends the silence of a change when another page comes on top, so that a failed load of that page shows its toast. The change may
 * still be on its way, or the app may be looking for its outcome after a lost response. Requests that are under way stay silent.
 */
export function leaveChange(): void {
  if (silence?.isOfChange || (silence?.look && !silence.look.page)) endSilence()
}

export const endSilence = () => void (silence = undefined)
