export const violationTabs = { uses: 0, violations: 1 }

/** State that the sheet keeps from one opening to the next, as long as its page exists. */
export interface ViolationMemory {
  tab: number
  /** Time of the violation, to the minute. */
  date?: string
}
