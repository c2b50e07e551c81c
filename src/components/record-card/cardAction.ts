/** A button of a `record-card`. */
export interface CardAction {
  name: string
  /** Condition of the button. A falsy value hides the button; without this field (undefined) the button shows. */
  show?: unknown
  /** The action destroys something. */
  danger?: boolean
  tap: () => unknown
}
