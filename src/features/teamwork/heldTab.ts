/** Tab that is also a page of its own. The component that holds the tab decides when it loads. */
export interface HeldTab {
  /** Loads the tab from its first page on; `pulled`: as after a pull-down. */
  refresh(pulled?: boolean): Promise<unknown>
}
