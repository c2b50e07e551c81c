/**
 * Clock of this module: the number of loads and decisions so far. An application that was requested before its decision still looks
 * undecided, for instance on another page. By comparing the moments, the app prevents a second decision.
 */
let moment = 0
/**
 * `made`: moment at which an application was decided. `ended`: moment at which the last attempt to decide it ended. The keys are
 * texts, because lists may hold the codes as numbers.
 */
const tries = new Map<string, { made: number; ended: number }>()

/** Returns the present moment. Call before applications are requested. */
export const askedNow = (): number => ++moment

/** Tells whether an application that was requested at the moment `asked` can still wait for a decision. */
export const canBeDecided = (application: string, asked: number): boolean => !((tries.get(String(application))?.made ?? 0) > asked)

/** Tells whether an attempt to decide the application has ended since the moment `asked`: data from that moment may be old. */
export const mayBeOld = (application: string, asked: number): boolean => (tries.get(String(application))?.ended ?? 0) > asked

/**
 * Sends a decision. No other decision about the application can begin until the request has failed, or until the application has
 * loaded again after the response.
 */
export function decideOnce<Answer>(application: string, send: () => Promise<Answer>): Promise<Answer> {
  tries.set(String(application), { made: Infinity, ended: 0 })
  return send().catch((failure: unknown) => {
    tries.set(String(application), { made: 0, ended: ++moment })
    throw failure
  })
}

/** Notes that an application is decided. Call once the server has the decision. */
export const noteDecided = (application: string) => void tries.set(String(application), { made: ++moment, ended: moment })
