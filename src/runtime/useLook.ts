import { createLook, type Look } from './look'
import { usePage } from './page'
import { endSilence, quietly } from './quiet'

/**
 * Result of a look. If only `failure` is set, the look failed. If both are set, the response to one of its requests was lost, and the
 * look went on without it.
 */
interface Seen<Result> {
  seen?: Result
  failure?: unknown
}

/** Runs `load` as a look: in silence, and with 15 seconds for all its requests together. */
export async function lookAt<Result>(load: () => Promise<Result>, look = createLook()): Promise<Seen<Result>> {
  try {
    const seen = await quietly(load, { look })
    return { seen, failure: look.failure }
  } catch (failure) {
    return { failure }
  }
}

/** Returns a function that works like `lookAt`. If the page closes, the look ends at once. */
export function useLook() {
  const page = usePage()
  return async <Result>(load: () => Promise<Result>, kind?: Pick<Look, 'needsAnswers'>): Promise<Seen<Result>> => {
    const look = createLook({ ...kind, page })
    const { unload } = page.hooks
    if (page.gone) look.end()
    let close = () => {}
    const closed = new Promise<Seen<Result>>((resolve) => {
      close = () => {
        look.end()
        // The page below now loads again, and its requests don't belong to the look.
        endSilence()
        resolve({ failure: new Error('closed') })
      }
    })
    unload.push(close)
    try {
      return await Promise.race([lookAt(load, look), closed])
    } finally {
      unload.splice(unload.indexOf(close), 1)
    }
  }
}
