/**
 * An application is decided once, although its popup can be closed before the answer and its record may show on two pages.
 * Moments are counted, not measured: a record that was asked for before its decision tells nothing of it.
 */
let moment = 0
const decisions = new Map<string, number>()

/** To be called before applications are asked for. */
export const askedNow = (): number => ++moment

/** Whether an application that was asked for at that moment can still wait for a decision. */
export const canBeDecided = (application: string, asked: number): boolean => !((decisions.get(application) ?? 0) > asked)

/** Sends a decision. Until it has failed, or the application has come anew, there can be no other. */
export async function decideOnce<Answer>(application: string, send: () => Promise<Answer>): Promise<Answer> {
  decisions.set(application, Infinity)
  try {
    const answer = await send()
    decisions.set(application, ++moment)
    return answer
  } catch (failure) {
    decisions.delete(application)
    throw failure
  }
}
