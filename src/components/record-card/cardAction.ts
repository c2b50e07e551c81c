export interface CardAction {
  name: string
  /** Condition of the button. Any falsy value hides the button, also undefined. Without this field the button always shows. */
  show?: unknown
  /** The action destroys something. */
  danger?: boolean
  tap: () => unknown
}
