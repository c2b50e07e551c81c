import { createLook, type Look } from './look'
import { usePage } from './page'
import { endSilence, quietly } from './quiet'

/** `failure`: it failed, or one of its calls got no answer. Then `seen` is there only if whoever asked went on without it. */
interface Seen<Result> {
  seen?: Result
  failure?: unknown
}

/** Asks the server in silence, right before something is changed there or after a lost answer: for 15 seconds at most. */
export async function lookAt<Result>(load: () => Promise<Result>, look = createLook()): Promise<Seen<Result>> {
  try {
    const seen = await quietly(load, { look })
    return { seen, failure: look.failure }
  } catch (failure) {
    return { failure }
  }
}

/** The same for what a page does: it ends at once when that closes. */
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
        // The page below loads again now, and that is none of it.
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
