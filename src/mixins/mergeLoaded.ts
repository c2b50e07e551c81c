import { copy, same } from './copy'

/**
 * By field, for lists that are sent whole: what tells one of their entries from the others, or, where several people change
 * parts of one entry, how the list is merged. 'fields': a group whose own fields are merged one by one. ',': a text that lists
 * its entries between commas.
 */
export type EntryKeys<Form> = {
  [Field in keyof Form]?: Form[Field] extends (infer Entry)[] | null | undefined
    ? ((entry: Entry) => unknown) | { merge: MergeLists<Entry> }
    : Form[Field] extends object
      ? 'fields'
      : Form[Field] extends string
        ? ','
        : never
}
type MergeLists<Entry> = (mine: Entry[], before: Entry[], now: Entry[]) => Entry[]

/**
 * Brings what the server holds into a form, field by field: what was touched since it was last in step with the server stays
 * as it is. Of a list in `lists` it is what the user has added, changed or taken away that stays, entry by entry.
 */
export function mergeLoaded<Form extends object>(form: Form, inStep: Form, loaded: Partial<Form>, lists: EntryKeys<Form> = {}): void {
  for (const field of Object.keys(loaded) as (keyof Form)[]) {
    const rule = lists[field] as 'fields' | ',' | ((entry: unknown) => unknown) | { merge: MergeLists<unknown> } | undefined
    if (same(form[field], inStep[field])) form[field] = copy(loaded[field]) as Form[keyof Form]
    else if (rule === 'fields') mergeLoaded(form[field] as object, inStep[field] as object, loaded[field] as object)
    else if (rule === ',')
      form[field] = mergeTexts(form[field] as string, inStep[field] as string, loaded[field] as string) as Form[keyof Form]
    else if (rule) {
      const merge: MergeLists<unknown> = typeof rule === 'function' ? (...versions) => mergeEntries(...versions, rule) : rule.merge
      form[field] = merge(entriesOf(form[field]), entriesOf(inStep[field]), copy(entriesOf(loaded[field]))) as Form[keyof Form]
    }
    inStep[field] = copy(loaded[field]) as Form[keyof Form]
  }
}

function mergeTexts(mine: string, before: string, now: string): string {
  const entriesIn = (text: string) =>
    text
      .split(',')
      .map((entry) => entry.trim())
      .filter(Boolean)
  return before === now ? mine : mergeEntries(entriesIn(mine), entriesIn(before), entriesIn(now)).join(',')
}

const entriesOf = (list: unknown) => (list ?? []) as unknown[]

/** What the user has made of `before`, done to the list as the server holds it now. */
export function mergeEntries<Entry>(
  mine: Entry[],
  before: Entry[],
  now: Entry[],
  keyOf: (entry: Entry) => unknown = (entry) => entry,
): Entry[] {
  if (same(before, now)) return mine
  const byKey = (entries: Entry[]) => new Map(entries.map((entry) => [JSON.stringify(keyOf(entry)), entry]))
  const [own, old, stored] = [byKey(mine), byKey(before), byKey(now)]
  const isTouched = (key: string) => own.has(key) && !same(own.get(key), old.get(key))
  const kept = [...stored].filter(([key]) => own.has(key) || !old.has(key)).map(([key, entry]) => (isTouched(key) ? own.get(key)! : entry))
  const added = [...own].filter(([key]) => !stored.has(key) && isTouched(key)).map(([, entry]) => entry)
  return [...kept, ...added]
}
