import { copy, same, textOf } from './copy'
import { mergeLines, withShownLines } from './mergeLines'

/** What tells one entry of a list from the others. */
type KeyOf<Entry> = (entry: Entry) => unknown

/**
 * By field, for what several people fill. A function: a list whose entries are each one's own; it tells them apart. `keyOf`
 * with `fields`: parts of one entry are changed by several people, too. 'fields', or an object with rules for some of them: a
 * group whose own fields are merged one by one. ',': a text that lists its entries between commas. 'lines': a long text, to which
 * each adds lines of his own; 'new lines': the same, where the app has written it anew.
 */
export type MergeRules<Form> = { [Field in keyof Form]?: MergeRule<NonNullable<Form[Field]>> }
type MergeRule<Value> = Value extends (infer Entry)[]
  ? KeyOf<Entry> | ListRule<Entry>
  : Value extends object
    ? 'fields' | MergeRules<Value>
    : Value extends string
      ? ',' | 'lines' | 'new lines'
      : never
export interface ListRule<Entry> {
  keyOf: KeyOf<Entry>
  fields?: MergeRules<Entry>
  /** The list within an entry that it is there for: a member goes with the last of his roles, and a role that others gave keeps him. */
  madeOf?: keyof Entry
  /** The server names the entries, as the apps of a role: people switch them, and neither add nor remove any. */
  given?: true
  /** What follows from the parts of an entry, where this user has changed some. */
  settle?: (entry: Entry) => void
}

type Fields = Record<string, unknown>
type AnyRule = ',' | 'lines' | 'new lines' | 'fields' | KeyOf<unknown> | ListRule<unknown> | MergeRules<Fields>

export interface Merging<Form> {
  lists?: MergeRules<Form>
  /** Fields that can't be read without one another, such as an amount and its unit: touched is all of them, or none. */
  together?: (keyof Form)[][]
}

/**
 * Brings what the server holds into a form, field by field: what was touched since it was last in step with the server stays
 * as it is. Of a list in `lists` it is what the user has added, changed or taken away that stays, entry by entry.
 */
export function mergeLoaded<Form extends object>(
  mine: Form,
  base: Form,
  theirs: Partial<Form>,
  { lists = {}, together = [] }: Merging<Form> = {},
): void {
  const isTouched = (field: keyof Form) => !same(mine[field], base[field])
  const fields = Object.keys(theirs) as (keyof Form)[]
  const merged = fields.map((field) => {
    const isHis = together.some((group) => group.includes(field) && group.some(isTouched))
    return isHis ? mine[field] : mergeValue(mine[field], base[field], theirs[field], lists[field] as AnyRule | undefined)
  })
  fields.forEach((field, index) => {
    mine[field] = merged[index] as Form[keyof Form]
    base[field] = copy(theirs[field]) as Form[keyof Form]
  })
}

/** What was loaded while the user writes: the texts that he has changed read as they did, and take in others' lines as he saves. */
export function besideTexts<Form extends object>(
  mine: Form,
  base: Form,
  theirs: Partial<Form>,
  lists: MergeRules<Form> = {},
): Partial<Form> {
  const held = { ...theirs }
  for (const field of Object.keys(lists) as (keyof Form)[])
    if (field in theirs) held[field] = besideText(mine[field], base[field], theirs[field], lists[field] as AnyRule) as Form[keyof Form]
  return held
}

function besideText(mine: unknown, base: unknown, theirs: unknown, rule: AnyRule | undefined): unknown {
  if (!rule || isUntouched(mine, base, rule)) return theirs
  if (isText(rule)) return base
  const list = listRule(rule)
  const parts = (list ? list.fields : rule) as MergeRules<Fields>
  if (typeof parts !== 'object') return theirs
  if (!list) return besideTexts((mine ?? {}) as Fields, (base ?? {}) as Fields, (theirs ?? {}) as Fields, parts)
  const [mineByKey, baseByKey, theirsByKey] = [mine, base, theirs].map((entries) => byKey(entries as Entries<Fields>, list.keyOf)) as [
    Keyed,
    Keyed,
    Keyed,
  ]
  return [...theirsByKey].map(([key, entry]) =>
    mineByKey.has(key) && baseByKey.has(key)
      ? besideTexts(mineByKey.get(key) as Fields, baseByKey.get(key) as Fields, entry as Fields, parts)
      : entry,
  )
}

function mergeValue(mine: unknown, base: unknown, theirs: unknown, rule: AnyRule | undefined): unknown {
  if (isUntouched(mine, base, rule)) return copy(theirs)
  if (!rule || same(base, theirs)) return mine
  if (rule === ',') return mergeEntries(entriesIn(mine), entriesIn(base), entriesIn(theirs)).join(',')
  if (isText(rule)) return mergeLines(mine as Text, base as Text, theirs as Text, rule === 'new lines')
  const list = listRule(rule)
  if (list) return mergeEntries(mine as unknown[], base as unknown[], theirs as unknown[], list)
  return mergeFields(mine as Fields, base as Fields, theirs as Fields, rule as 'fields' | MergeRules<Fields>)
}

type Text = string | null
/** What the app has written anew counts as changed, also where it reads as before. */
const isUntouched = (mine: unknown, base: unknown, rule?: AnyRule) => rule !== 'new lines' && same(mine, base)
const isText = (rule: AnyRule | undefined) => rule === 'lines' || rule === 'new lines'

function listRule(rule: AnyRule): ListRule<unknown> | undefined {
  if (typeof rule === 'function') return { keyOf: rule }
  return typeof rule === 'object' && typeof rule.keyOf === 'function' ? (rule as ListRule<unknown>) : undefined
}

const entriesIn = (text: unknown) =>
  ((text as string | null | undefined) ?? '')
    .split(',')
    .map((entry) => entry.trim())
    .filter(Boolean)

function mergeFields(mine: Fields, base: Fields | null, theirs: Fields | null, rule: 'fields' | MergeRules<Fields> = 'fields'): Fields {
  const merged = { ...mine }
  mergeLoaded(merged, { ...base }, theirs ?? {}, { lists: rule === 'fields' ? {} : rule })
  return merged
}

type Entries<Entry> = Entry[] | null | undefined

const itself = (entry: unknown) => entry

/** Those alike are told apart by their order: none may go because there is another. */
function byKey<Entry>(entries: Entries<Entry>, keyOf: KeyOf<Entry>): Map<string, Entry> {
  const keyed = new Map<string, Entry>()
  for (const entry of entries ?? []) {
    let key = textOf([keyOf(entry)])
    while (keyed.has(key)) key += '+'
    keyed.set(key, entry)
  }
  return keyed
}

/** What stands for an entry where there is none: the same without what it is made of. */
const noneOf = <Entry>(entry: Entry, madeOf?: keyof Entry) => (madeOf ? { ...entry, [madeOf]: [] } : {}) as Entry

/** What the user has made of a list, done to it as the server holds it now. */
function mergeEntries<Entry>(
  mine: Entries<Entry>,
  base: Entries<Entry>,
  theirs: Entries<Entry>,
  { keyOf = itself, fields, madeOf, given, settle }: Partial<ListRule<Entry>> = {},
): Entry[] {
  const [mineByKey, baseByKey, theirsByKey] = [byKey(mine, keyOf), byKey(base, keyOf), byKey(theirs, keyOf)]
  const isTouched = (key: string) => !same(mineByKey.get(key), baseByKey.get(key))
  const result: Entry[] = []
  /** One that was changed here, where its parts are merged for themselves. */
  function addMerged(key: string, entry: Entry) {
    const none = noneOf(entry, madeOf)
    const parts = [mineByKey.get(key) ?? none, baseByKey.get(key) ?? none, entry] as [Fields, Fields, Fields]
    const whole = mergeFields(...parts, fields as MergeRules<Fields>) as Entry
    settle?.(whole)
    if (!madeOf || (whole[madeOf] as unknown[] | null)?.length) result.push(whole)
  }
  const rewritten = rewrittenAs(mineByKey, baseByKey)
  const added = new Set([...mineByKey.keys()].filter((key) => !given && !theirsByKey.has(key) && isTouched(key)))
  function add(key = '') {
    if (!added.delete(key)) return
    if (madeOf) addMerged(key, noneOf(mineByKey.get(key)!, madeOf))
    else result.push(mineByKey.get(key)!)
  }
  for (const [key, entry] of theirsByKey) {
    const isOwn = mineByKey.has(key)
    if (!isTouched(key) || (given && !isOwn)) result.push(copy(entry))
    else if (fields && (isOwn || madeOf)) addMerged(key, entry)
    else if (isOwn) result.push(mineByKey.get(key)!)
    else add(rewritten.get(key))
  }
  added.forEach((key) => add(key))
  return result
}

/** By the key of each entry that has gone that of the one written in its place: without a code of its own it is another one. */
function rewrittenAs(mine: Map<string, unknown>, base: Map<string, unknown>): Map<string, string> {
  const rewritten = new Map<string, string>()
  const known = [...base.keys()]
  let place = 0
  for (const key of mine.keys()) {
    if (base.has(key)) place = known.indexOf(key) + 1
    else if (place < known.length && !mine.has(known[place])) rewritten.set(known[place++], key)
  }
  return rewritten
}

/** A version that was sent without an answer, and what it was made from: where the two differ, it is this user's. */
export interface Edit<Value> {
  typed: Value
  from: Value
}

/**
 * What was there `before`, with those parts of an edit that `now` shows: they have arrived, and are no work of others. Where he
 * has added 甲 to a list, and it now holds 甲 and 乙, 甲 was there before, and 乙 wasn't.
 */
export function withShown<Form extends object>(
  base: Form,
  theirs: Partial<Form>,
  { typed, from }: Edit<Partial<Form>>,
  { lists = {}, together = [] }: Merging<Form> = {},
): Form {
  const shown = { ...base }
  // What the form doesn't name it hasn't touched.
  for (const field of (Object.keys(theirs) as (keyof Form)[]).filter((name) => typed[name] !== undefined)) {
    const group = together.find((fields) => fields.includes(field) && fields.some((name) => !same(typed[name], from[name])))
    const isWhole = group?.every((name) => same(typed[name], theirs[name]))
    const value = () => shownValue(base[field], theirs[field], typed[field], from[field], lists[field] as AnyRule | undefined)
    shown[field] = (group ? (isWhole ? theirs : base)[field] : value()) as Form[keyof Form]
  }
  return shown
}

function shownValue(base: unknown, theirs: unknown, typed: unknown, from: unknown, rule: AnyRule | undefined): unknown {
  if (same(typed, from)) return base
  if (!rule) return same(typed, theirs) ? theirs : base
  if (rule === ',') return shownEntries([base, theirs, typed, from].map(entriesIn)).join(',')
  if (isText(rule)) return withShownLines(base as Text, theirs as Text, typed as Text, from as Text)
  const list = listRule(rule)
  if (list) return shownEntries([base, theirs, typed, from] as Entries<unknown>[], list)
  const edit = { typed: (typed ?? {}) as Fields, from: (from ?? {}) as Fields }
  return withShown((base ?? {}) as Fields, (theirs ?? {}) as Fields, edit, { lists: rule === 'fields' ? {} : (rule as MergeRules<Fields>) })
}

function shownEntries(versions: Entries<unknown>[], { keyOf = itself, ...rule }: Partial<ListRule<unknown>> = {}): unknown[] {
  const [base, theirs, typed, from] = versions.map((entries) => byKey(entries, keyOf)) as [Keyed, Keyed, Keyed, Keyed]
  const keys = [...new Set([...theirs.keys(), ...base.keys()])]
  const shown = keys.map((key) => shownEntry(base.get(key), theirs.get(key), typed.get(key), from.get(key), rule))
  // Another order alone shows nothing of it.
  if (keys.every((key, place) => same(shown[place], base.get(key)))) return [...base.values()]
  return shown.filter((entry) => entry !== undefined)
}
type Keyed = Map<string, unknown>

function shownEntry(
  base: unknown,
  theirs: unknown,
  typed: unknown,
  from: unknown,
  { fields, madeOf }: Partial<ListRule<unknown>>,
): unknown {
  if (same(typed, from)) return base
  if (same(typed, theirs)) return theirs
  if (!theirs) return base
  // What he has added may read otherwise there, as a role that went by its code and comes back with its name.
  if (!fields) return typed && !from ? theirs : base
  const none = noneOf(theirs, madeOf)
  return shownValue(base ?? none, theirs, typed ?? none, from ?? none, fields)
}
