/** Differences between the sheets of a survey. `doorRules` are the base of all others. */
export interface SheetRules {
  /** Counts the empty value of a display rule as 0 in "greater" and similar comparisons. false: these comparisons fail. */
  emptyComparesAsZero: boolean
  /** Compares a list that holds a single answer as if it were this answer. */
  comparesSingleChoice: boolean
  /** Limits a number to its maximum while the user types. false: limits the number once the user leaves the field. */
  limitsTyping: boolean
  /** Removes forbidden minus signs and decimals while the user types. false: the user can type any number. */
  formatsNumbers: boolean
  /** Shows the unit behind the value of a slider. */
  showsUnit: boolean
  /** Lets the user answer questions of type 15. */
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

/** Rules for answers that staff enter. */
export const staffRules: SheetRules = { ...doorRules, emptyComparesAsZero: false, showsUnit: false }
export const trialRules: SheetRules = { ...doorRules, comparesSingleChoice: true, limitsTyping: false }
/** Rules for the questions on the detail page of a survey. */
export const previewRules: SheetRules = { ...doorRules, formatsNumbers: false, showsUnit: false, answersPreviewChoice: true }
