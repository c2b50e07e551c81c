/** Tab that draws a whole page. The component that holds the tab decides when the tab loads. */
export interface HeldTab {
  /** Loads the tab from its first page on; `pulled`: as after a pull-down. */
  refresh(pulled?: boolean): Promise<unknown>
}
