/** A tab that is a page of its own, too: whoever holds it says when it loads. */
export interface HeldTab {
  /** From its first page on; `pulled` as after a pull-down. */
  refresh(pulled?: boolean): Promise<unknown>
}
