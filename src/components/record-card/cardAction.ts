/** A button of a `record-card`. */
export interface CardAction {
  name: string
  /** The button is left out unless this is truthy; without it, it is there. */
  show?: unknown
  /** It destroys something. */
  danger?: boolean
  tap: () => unknown
}
