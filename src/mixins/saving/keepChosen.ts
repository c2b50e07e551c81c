import { alike } from '@/common/utils/copy'

/**
 * Returns the entries chosen in a picker; entries that were chosen before stay as they were loaded. The picker may word an entry
 * differently, and the merge with the edits of colleagues would take the new wording for an edit by this user.
 */
export const keepChosen = <Entry>(chosen: Entry[], before: Entry[] | null | undefined, keyOf: (entry: Entry) => unknown): Entry[] =>
  chosen.map((entry) => before?.find((known) => alike(keyOf(known), keyOf(entry))) ?? entry)
