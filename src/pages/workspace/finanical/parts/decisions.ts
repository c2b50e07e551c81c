/**
 * An application is decided once, although its popup can be closed before the answer and its record may show on two pages.
 * Moments are counted, not measured: a record that was asked for before its decision tells nothing of it.
 */
let moment = 0
/**
 * When a decision was made, and when the last try to send one has ended. The code of an application is a text in an address, and
 * may be a number in a list.
 */
const tries = new Map<string, { made: number; ended: number }>()

/** To be called before applications are asked for. */
export const askedNow = (): number => ++moment

/** Whether an application that was asked for at that moment can still wait for a decision. */
export const canBeDecided = (application: string, asked: number): boolean => !((tries.get(String(application))?.made ?? 0) > asked)

/** Whether it may have been decided since, also by a call whose answer got lost. */
export const mayBeOld = (application: string, asked: number): boolean => (tries.get(String(application))?.ended ?? 0) > asked

/** Sends a decision. Until it has failed, or the application has come anew, there can be no other. */
export function decideOnce<Answer>(application: string, send: () => Promise<Answer>): Promise<Answer> {
  tries.set(String(application), { made: Infinity, ended: 0 })
  return send().catch((failure: unknown) => {
    tries.set(String(application), { made: 0, ended: ++moment })
    throw failure
  })
}

/** The server has a decision. */
export const noteDecided = (application: string) => void tries.set(String(application), { made: ++moment, ended: moment })
