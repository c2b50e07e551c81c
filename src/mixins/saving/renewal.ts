import type { Attempt, Pending } from './attempts'

/** Look at the present state right before a change is sent. */
export interface Renewal<Sent> {
  /** Returns the content to send, merged with the present state. false: nothing is sent. */
  (sent: Sent, attempt: Attempt<Sent>): Promise<Sent | false>
  isNeeded?: true
}

/** Marks the `renew` of a payment or a decision: if this look gets no response, nothing is sent, and the user is told. */
export const needed = <Renew extends object>(renew: Renew): Renew & { isNeeded: true } => Object.assign(renew, { isNeeded: true as const })

/** Returns a `renew` for a change if colleagues edit only one part of its content. The other parts are sent as they are. */
export const renewsPart =
  <Part extends string, Value>(part: Part, renew: (value: Value, attempt: Pending) => Promise<Value | false>) =>
  async <Sent extends Record<Part, Value>>(sent: Sent, attempt: Pending): Promise<Sent | false> => {
    const now = await renew(sent[part], attempt)
    return now !== false && { ...sent, [part]: now }
  }
