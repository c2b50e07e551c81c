export const violationTabs = { uses: 0, violations: 1 }

/** What the sheet keeps from one opening to the next, as long as its page lives. */
export interface ViolationMemory {
  tab: number
  /** When the rule was broken, to the minute. */
  date?: string
}
