/** Tab that draws a whole page. The component that holds the tab starts the first load with `refresh`. */
export interface HeldTab {
  /** Loads the data of the tab. `pulled`: shows the circle of a pull-down meanwhile. */
  refresh(pulled?: boolean): Promise<unknown>
}
