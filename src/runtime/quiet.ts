// What the app loads by itself must not speak over what the user is reading.

interface Silence {
  /** No overlay either: the user goes on with what is there. */
  unseen: boolean
}

let silence: Silence | undefined

/**
 * Whatever `work` loads fails without a word, and with `unseen` without an overlay. The next change that the user makes
 * ends the silence.
 */
export async function quietly<Result>(work: () => Promise<Result>, { unseen = true } = {}): Promise<Result> {
  const own: Silence = { unseen }
  silence = own
  try {
    return await work()
  } finally {
    if (silence === own) silence = undefined
  }
}

/** The same for the calls that `begin` makes at once, and for no others meanwhile. */
export function beginQuietly<Result>(begin: () => Result): Result {
  const before = silence
  silence = { unseen: true }
  try {
    return begin()
  } finally {
    silence = before
  }
}

export const isQuiet = () => silence !== undefined
export const isUnseen = () => silence?.unseen === true
export const endSilence = () => void (silence = undefined)
