export interface CardAction {
  name: string
  /** The button shows if this value is truthy, or if the action has no field `show` at all. `show: undefined` hides the button. */
  show?: unknown
  /** The action destroys something. */
  danger?: boolean
  tap: () => unknown
}
