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
  form: Form,
  inStep: Form,
  loaded: Partial<Form>,
  { lists = {}, together = [] }: Merging<Form> = {},
): void {
  const isTouched = (field: keyof Form) => !same(form[field], inStep[field])
  const fields = Object.keys(loaded) as (keyof Form)[]
  const merged = fields.map((field) => {
    const isHis = together.some((group) => group.includes(field) && group.some(isTouched))
    return isHis ? form[field] : mergeValue(form[field], inStep[field], loaded[field], lists[field] as AnyRule | undefined)
  })
  fields.forEach((field, index) => {
    form[field] = merged[index] as Form[keyof Form]
    inStep[field] = copy(loaded[field]) as Form[keyof Form]
  })
}

/** What was loaded while the user writes: the texts that he has changed read as they did, and take in others' lines as he saves. */
export function besideTexts<Form extends object>(
  form: Form,
  inStep: Form,
  loaded: Partial<Form>,
  lists: MergeRules<Form> = {},
): Partial<Form> {
  const held = { ...loaded }
  for (const field of Object.keys(lists) as (keyof Form)[])
    if (field in loaded) held[field] = besideText(form[field], inStep[field], loaded[field], lists[field] as AnyRule) as Form[keyof Form]
  return held
}

function besideText(mine: unknown, before: unknown, now: unknown, rule: AnyRule | undefined): unknown {
  if (!rule || isUntouched(mine, before, rule)) return now
  if (isText(rule)) return before
  const list = listRule(rule)
  const parts = (list ? list.fields : rule) as MergeRules<Fields>
  if (typeof parts !== 'object') return now
  if (!list) return besideTexts((mine ?? {}) as Fields, (before ?? {}) as Fields, (now ?? {}) as Fields, parts)
  const [own, known, stored] = [mine, before, now].map((entries) => byKey(entries as Entries<Fields>, list.keyOf)) as [Keyed, Keyed, Keyed]
  return [...stored].map(([key, entry]) =>
    own.has(key) && known.has(key) ? besideTexts(own.get(key) as Fields, known.get(key) as Fields, entry as Fields, parts) : entry,
  )
}

function mergeValue(mine: unknown, before: unknown, now: unknown, rule: AnyRule | undefined): unknown {
  if (isUntouched(mine, before, rule)) return copy(now)
  if (!rule || same(before, now)) return mine
  if (rule === ',') return mergeEntries(entriesIn(mine), entriesIn(before), entriesIn(now)).join(',')
  if (isText(rule)) return mergeLines(mine as Text, before as Text, now as Text, rule === 'new lines')
  const list = listRule(rule)
  if (list) return mergeEntries(mine as unknown[], before as unknown[], now as unknown[], list)
  return mergeFields(mine as Fields, before as Fields, now as Fields, rule as 'fields' | MergeRules<Fields>)
}

type Text = string | null
/** What the app has written anew counts as changed, also where it reads as before. */
const isUntouched = (mine: unknown, before: unknown, rule?: AnyRule) => rule !== 'new lines' && same(mine, before)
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

function mergeFields(mine: Fields, before: Fields | null, now: Fields | null, rule: 'fields' | MergeRules<Fields> = 'fields'): Fields {
  const merged = { ...mine }
  mergeLoaded(merged, { ...before }, now ?? {}, { lists: rule === 'fields' ? {} : rule })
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
  before: Entries<Entry>,
  now: Entries<Entry>,
  { keyOf = itself, fields, madeOf, given, settle }: Partial<ListRule<Entry>> = {},
): Entry[] {
  const [own, known, stored] = [byKey(mine, keyOf), byKey(before, keyOf), byKey(now, keyOf)]
  const isTouched = (key: string) => !same(own.get(key), known.get(key))
  const result: Entry[] = []
  /** One that was changed here, where its parts are merged for themselves. */
  function addMerged(key: string, entry: Entry) {
    const none = noneOf(entry, madeOf)
    const parts = [own.get(key) ?? none, known.get(key) ?? none, entry] as [Fields, Fields, Fields]
    const whole = mergeFields(...parts, fields as MergeRules<Fields>) as Entry
    settle?.(whole)
    if (!madeOf || (whole[madeOf] as unknown[] | null)?.length) result.push(whole)
  }
  const rewritten = rewrittenAs(own, known)
  const added = new Set([...own.keys()].filter((key) => !given && !stored.has(key) && isTouched(key)))
  function add(key = '') {
    if (!added.delete(key)) return
    if (madeOf) addMerged(key, noneOf(own.get(key)!, madeOf))
    else result.push(own.get(key)!)
  }
  for (const [key, entry] of stored) {
    const isOwn = own.has(key)
    if (!isTouched(key) || (given && !isOwn)) result.push(copy(entry))
    else if (fields && (isOwn || madeOf)) addMerged(key, entry)
    else if (isOwn) result.push(own.get(key)!)
    else add(rewritten.get(key))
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
  before: Form,
  now: Partial<Form>,
  { typed, from }: Edit<Partial<Form>>,
  { lists = {}, together = [] }: Merging<Form> = {},
): Form {
  const shown = { ...before }
  // What the form doesn't name it hasn't touched.
  for (const field of (Object.keys(now) as (keyof Form)[]).filter((name) => typed[name] !== undefined)) {
    const group = together.find((fields) => fields.includes(field) && fields.some((name) => !same(typed[name], from[name])))
    const isWhole = group?.every((name) => same(typed[name], now[name]))
    const value = () => shownValue(before[field], now[field], typed[field], from[field], lists[field] as AnyRule | undefined)
    shown[field] = (group ? (isWhole ? now : before)[field] : value()) as Form[keyof Form]
  }
  return shown
}

function shownValue(before: unknown, now: unknown, typed: unknown, from: unknown, rule: AnyRule | undefined): unknown {
  if (same(typed, from)) return before
  if (!rule) return same(typed, now) ? now : before
  if (rule === ',') return shownEntries([before, now, typed, from].map(entriesIn)).join(',')
  if (isText(rule)) return withShownLines(before as Text, now as Text, typed as Text, from as Text)
  const list = listRule(rule)
  if (list) return shownEntries([before, now, typed, from] as Entries<unknown>[], list)
  const edit = { typed: (typed ?? {}) as Fields, from: (from ?? {}) as Fields }
  return withShown((before ?? {}) as Fields, (now ?? {}) as Fields, edit, { lists: rule === 'fields' ? {} : (rule as MergeRules<Fields>) })
}

function shownEntries(versions: Entries<unknown>[], { keyOf = itself, ...rule }: Partial<ListRule<unknown>> = {}): unknown[] {
  const [before, now, typed, from] = versions.map((entries) => byKey(entries, keyOf)) as [Keyed, Keyed, Keyed, Keyed]
  const keys = [...new Set([...now.keys(), ...before.keys()])]
  const shown = keys.map((key) => shownEntry(before.get(key), now.get(key), typed.get(key), from.get(key), rule))
  // Another order alone shows nothing of it.
  if (keys.every((key, place) => same(shown[place], before.get(key)))) return [...before.values()]
  return shown.filter((entry) => entry !== undefined)
}
type Keyed = Map<string, unknown>

function shownEntry(before: unknown, now: unknown, typed: unknown, from: unknown, { fields, madeOf }: Partial<ListRule<unknown>>): unknown {
  if (same(typed, from)) return before
  if (same(typed, now)) return now
  if (!now) return before
  // What he has added may read otherwise there, as a role that went by its code and comes back with its name.
  if (!fields) return typed && !from ? now : before
  const none = noneOf(now, madeOf)
  return shownValue(before ?? none, now, typed ?? none, from ?? none, fields)
}
