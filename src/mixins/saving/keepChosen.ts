import { alike } from './copy'

/**
 * A picker names its entries in words of its own. Those that were chosen before stay what they were: in a list that several
 * people fill, whatever reads differently counts as changed.
 */
export const keepChosen = <Entry>(chosen: Entry[], before: Entry[] | null | undefined, keyOf: (entry: Entry) => unknown): Entry[] =>
  chosen.map((entry) => before?.find((known) => alike(keyOf(known), keyOf(entry))) ?? entry)
