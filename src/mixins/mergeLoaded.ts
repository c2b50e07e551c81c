import { copy, same } from './copy'

/** A version of this user's, and what he made it from: where the two differ, it is his. */
export type Edit<Value> = [mine: Value, before: Value]

/** What tells one entry of a list from the others. */
type KeyOf<Entry> = (entry: Entry) => unknown

/**
 * By field, for what several people fill. A function: a list whose entries are each one's own; it tells them apart. `keyOf`
 * with `fields`: parts of one entry are changed by several people, too. 'fields', or an object with rules for some of them: a
 * group whose own fields are merged one by one. ',': a text that lists its entries between commas.
 */
export type MergeRules<Form> = { [Field in keyof Form]?: MergeRule<NonNullable<Form[Field]>> }
type MergeRule<Value> = Value extends (infer Entry)[]
  ? KeyOf<Entry> | ListRule<Entry>
  : Value extends object
    ? 'fields' | MergeRules<Value>
    : Value extends string
      ? ','
      : never
export interface ListRule<Entry> {
  keyOf: KeyOf<Entry>
  fields?: MergeRules<Entry>
  /** The one of them that an entry is there for, such as the roles of a member: where others have left nothing in it, it is gone. */
  madeOf?: keyof Entry
  /** This user neither adds nor removes any. */
  given?: true
  /** What follows from the parts of an entry, where he has changed some. */
  settle?: (entry: Entry) => void
}

type Fields = Record<string, unknown>
type AnyRule = ',' | 'fields' | KeyOf<unknown> | ListRule<unknown> | MergeRules<Fields>

export interface Merging<Form> {
  lists?: MergeRules<Form>
  /** Fields that can't be read without one another, such as an amount and its unit: touched is all of them, or none. */
  together?: (keyof Form)[][]
}

/**
 * Brings what the server holds into a form, field by field: what was touched since it was last in step with the server stays
 * as it is. Of a list in `lists` it is what the user has added, changed or taken away that stays, entry by entry. `sent`: what
 * may have reached the server without an answer counts as touched, however the form reads by now.
 */
export function mergeLoaded<Form extends object>(
  form: Form,
  inStep: Form,
  loaded: Partial<Form>,
  { lists = {}, together = [] }: Merging<Form> = {},
  sent: Edit<Partial<Form>>[] = [],
): void {
  const editsOf = (field: keyof Form) =>
    [[form, inStep] as Edit<Partial<Form>>, ...sent].map(([mine, before]): Edit<unknown> => [mine[field], before[field]])
  const isTouched = (field: keyof Form) => editsOf(field).some(([mine, before]) => !same(mine, before))
  const fields = Object.keys(loaded) as (keyof Form)[]
  const merged = fields.map((field) => {
    const isHis = together.some((group) => group.includes(field) && group.some(isTouched))
    return isHis ? form[field] : mergeValue(editsOf(field), loaded[field], lists[field] as AnyRule | undefined)
  })
  fields.forEach((field, index) => {
    form[field] = merged[index] as Form[keyof Form]
    inStep[field] = copy(loaded[field]) as Form[keyof Form]
  })
}

function mergeValue(edits: Edit<unknown>[], now: unknown, rule: AnyRule | undefined): unknown {
  const [[mine, before]] = edits as [Edit<unknown>]
  if (edits.every((edit) => same(...edit))) return copy(now)
  if (!rule || same(before, now)) return mine
  if (rule === ',')
    return mergeEntries(
      edits.map(([own, old]) => [entriesIn(own as string), entriesIn(old as string)]),
      entriesIn(now as string),
    ).join(',')
  if (typeof rule === 'function') return mergeEntries(edits as Edit<unknown[]>[], copy(now) as unknown[], { keyOf: rule })
  if (isListRule(rule)) return mergeEntries(edits as Edit<unknown[]>[], copy(now) as unknown[], rule)
  return mergeFields(edits as Edit<Fields>[], now as Fields, rule === 'fields' ? {} : rule)
}

const isListRule = (rule: AnyRule): rule is ListRule<unknown> => typeof rule === 'object' && typeof rule.keyOf === 'function'

const entriesIn = (text: string | null | undefined) =>
  (text ?? '')
    .split(',')
    .map((entry) => entry.trim())
    .filter(Boolean)

function mergeFields(edits: Edit<Fields>[], now: Fields | null, lists: MergeRules<Fields>): Fields {
  const [[mine, before], ...sent] = edits.map((edit) => edit.map((version) => ({ ...version }))) as [Edit<Fields>, ...Edit<Fields>[]]
  mergeLoaded(mine, before, now ?? {}, { lists }, sent)
  return mine
}

/** What the user has made of a list, done to it as the server holds it now. */
function mergeEntries<Entry>(
  edits: Edit<Entry[] | null | undefined>[],
  now: Entry[] | null,
  { keyOf = (entry) => entry, fields, madeOf, given, settle }: Partial<ListRule<Entry>> = {},
): Entry[] {
  /** Those alike are told apart by their order: none may go because there is another. */
  function byKey(entries?: Entry[] | null): Map<string, Entry> {
    const keyed = new Map<string, Entry>()
    for (const entry of entries ?? []) {
      let key = JSON.stringify([keyOf(entry)])
      while (keyed.has(key)) key += '+'
      keyed.set(key, entry)
    }
    return keyed
  }
  const versions = edits.map(([mine, before]) => [byKey(mine), byKey(before)] as const)
  const [[own, known]] = versions as [(typeof versions)[number]]
  const stored = byKey(now)
  const isTouched = (key: string) => versions.some(([mine, before]) => !same(mine.get(key), before.get(key)))
  const result: Entry[] = []
  const without = (entry: Entry) => (madeOf ? { ...entry, [madeOf]: [] } : {}) as Entry
  /** One that was changed here, where its parts are merged for themselves. */
  function addMerged(key: string, entry: Entry) {
    const made = versions
      .filter(([mine]) => mine === own || mine.has(key))
      .map((edit) => edit.map((version) => version.get(key) ?? without(entry)))
    const whole = mergeFields(made as Edit<Fields>[], entry as Fields, fields as MergeRules<Fields>) as Entry
    settle?.(whole)
    if (!madeOf || (whole[madeOf] as unknown[] | null)?.length) result.push(whole)
  }
  // What he has rewritten once more since it was sent stands there as it was sent.
  const rewritten = versions.map(([mine, before]) => rewrittenAs(own, mine === own ? before : mine))
  const added = new Set([...own.keys()].filter((key) => !given && !stored.has(key) && isTouched(key)))
  function add(key = '') {
    if (!added.delete(key)) return
    const wasRemovedHere = versions.some(([mine, before]) => before.has(key) && !mine.has(key))
    if (madeOf && known.has(key) && !wasRemovedHere) addMerged(key, without(known.get(key)!))
    else result.push(own.get(key)!)
  }
  for (const [key, entry] of stored) {
    const isOwn = own.has(key)
    if (!isTouched(key) || (given && !isOwn)) result.push(entry)
    else if (fields && (isOwn || (madeOf && !known.has(key)))) addMerged(key, entry)
    else if (isOwn) result.push(own.get(key)!)
    else add(rewritten.map((keys) => keys.get(key)).find(Boolean))
  }
  added.forEach((key) => add(key))
  return result
}

/** By the key of each entry that has gone that of the one written in its place: without a code of its own it is another one. */
function rewrittenAs(own: Map<string, unknown>, before: Map<string, unknown>): Map<string, string> {
  const rewritten = new Map<string, string>()
  const known = [...before.keys()]
  let place = 0
  for (const key of own.keys()) {
    if (before.has(key)) place = known.indexOf(key) + 1
    else if (place < known.length && !own.has(known[place]!)) rewritten.set(known[place++]!, key)
  }
  return rewritten
}
