/** How the sheets of a survey differ; what isn't said is as at the door. */
export interface SheetRules {
  /** An empty value to compare with is 0, or makes "greater" and its like fail. */
  emptyComparesAsZero: boolean
  /** A list of one answer compares as that answer. */
  comparesSingleChoice: boolean
  /** What is typed into a number field stays within its bounds; else only what is stored. */
  limitsTyping: boolean
  /** A number field takes only what fits the question; else any number. */
  formatsNumbers: boolean
  /** The value of a slider is followed by its unit. */
  showsUnit: boolean
  /** Type 15 can be answered. */
  answersPreviewChoice: boolean
}

export const doorRules: SheetRules = {
  emptyComparesAsZero: true,
  comparesSingleChoice: false,
  limitsTyping: true,
  formatsNumbers: true,
  showsUnit: true,
  answersPreviewChoice: false,
}

/** Answers that staff enter. */
export const staffRules: SheetRules = { ...doorRules, emptyComparesAsZero: false, showsUnit: false }
export const trialRules: SheetRules = { ...doorRules, comparesSingleChoice: true, limitsTyping: false }
/** The questions below the detail of a survey. */
export const previewRules: SheetRules = { ...doorRules, formatsNumbers: false, showsUnit: false, answersPreviewChoice: true }
