import type { Attempt, Doubt } from './attempts'

/** The look at what others have done that a change takes right before its call. */
export interface Renewal<Sent> {
  /** What is to be sent now; false: nothing. */
  (sent: Sent, attempt: Attempt<Sent>): Promise<Sent | false>
  isNeeded?: true
}

/** For the `renew` of a payment or a decision: while this look gets no answer nothing is sent, and the user is told. */
export const needed = <Renew extends object>(renew: Renew): Renew & { isNeeded: true } => Object.assign(renew, { isNeeded: true as const })

/** Where only a part of what is sent is shared with others. */
export const renewsPart =
  <Part extends string, Value>(part: Part, renew: (value: Value, attempt: Doubt) => Promise<Value | false>) =>
  async <Sent extends Record<Part, Value>>(sent: Sent, attempt: Doubt): Promise<Sent | false> => {
    const now = await renew(sent[part], attempt)
    return now !== false && { ...sent, [part]: now }
  }
