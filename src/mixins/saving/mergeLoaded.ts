import { alike, comparedText, copy, exactText, plainText, same } from '@/common/utils/copy'
import { mergeLines, withShownLines } from './mergeLines'

/** Returns the value that tells an entry apart from the other entries of its list. */
type KeyOf<Entry> = (entry: Entry) => unknown

/**
 * Merge rules by field, for data that several people edit:
 * - a function: a list to which each person adds entries. The function returns the key of an entry.
 * - `keyOf` with `fields`: a list in which several people also edit parts of the same entry.
 * - 'fields', or an object with rules for some of the fields: a group whose fields are merged one by one.
 * - ',': a text with entries between commas.
 * - 'lines': a long text to which each person adds lines.
 * - 'new lines': such a text after the app has written it anew.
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
  /**
   * Field with a list inside the entry. If this list is empty after the merge, the entry is removed. Example: a member is removed with
   * the last role, and stays if a colleague has added another role.
   */
  madeOf?: keyof Entry
  /** Fixed set of entries: users change them, but never add or remove any. */
  given?: true
  /** Updates the fields of a merged entry that depend on its other fields. Called only for entries that this user has edited. */
  settle?: (entry: Entry) => void
}

type Fields = Record<string, unknown>
type AnyRule = ',' | 'lines' | 'new lines' | 'fields' | KeyOf<unknown> | ListRule<unknown> | MergeRules<Fields>

export interface Merging<Form> {
  mergeRules?: MergeRules<Form>
  /** Groups of fields that make no sense apart, such as an amount and its unit: an edit of one field counts for the whole group. */
  together?: (keyof Form)[][]
}

/**
 * Merges the server's record into a form, field by field. Fields with a rule in `mergeRules` take in the edits of both sides. Other fields
 * that this user has edited since `base` stay as they are. Then `base` becomes the server's record.
 */
export function mergeLoaded<Form extends object>(
  mine: Form,
  base: Form,
  theirs: Partial<Form>,
  { mergeRules = {}, together = [] }: Merging<Form> = {},
): void {
  const isTouched = (field: keyof Form) => !same(mine[field], base[field])
  const fields = Object.keys(theirs) as (keyof Form)[]
  const merged = fields.map((field) => {
    const isMine = together.some((group) => group.includes(field) && group.some(isTouched))
    return isMine ? mine[field] : mergeValue(mine[field], base[field], theirs[field], mergeRules[field] as AnyRule | undefined)
  })
  fields.forEach((field, index) => {
    mine[field] = merged[index] as Form[keyof Form]
    base[field] = copy(theirs[field]) as Form[keyof Form]
  })
}

/**
 * Returns a loaded record for a form in which the user is writing. For a long text (`'lines'`) that the user has edited, the returned
 * record holds the base instead of the server's text: the lines of colleagues come in only at the save.
 */
export function besideTexts<Form extends object>(
  mine: Form,
  base: Form,
  theirs: Partial<Form>,
  mergeRules: MergeRules<Form> = {},
): Partial<Form> {
  const held = { ...theirs }
  for (const field of Object.keys(mergeRules) as (keyof Form)[])
    if (field in theirs) held[field] = besideText(mine[field], base[field], theirs[field], mergeRules[field] as AnyRule) as Form[keyof Form]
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
  // Keeps an object or list that is as on the server: an open picker may be about to write into it.
  if (isUntouched(mine, base, rule)) return exactText(mine) === exactText(theirs) ? mine : copy(theirs)
  if (!rule || same(base, theirs)) return mine
  if (rule === ',') return mergeEntries(entriesIn(mine), entriesIn(base), entriesIn(theirs)).join(',')
  if (isText(rule)) return mergeLines(mine as Text, base as Text, theirs as Text, rule === 'new lines')
  const list = listRule(rule)
  if (list) return mergeEntries(mine as unknown[], base as unknown[], theirs as unknown[], list)
  return mergeFields(mine as Fields, base as Fields, theirs as Fields, rule as 'fields' | MergeRules<Fields>)
}

type Text = string | null
/**
 * Tells whether this user hasn't edited a value. A text that the app has written anew counts as edited, even if it reads as before.
 */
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
  mergeLoaded(merged, { ...base }, theirs ?? {}, { mergeRules: rule === 'fields' ? {} : rule })
  return merged
}

type Entries<Entry> = Entry[] | null | undefined

const itself = (entry: unknown) => entry

/**
 * Maps entries by their keys, whether a key comes as a number or as text. Entries with the same key are told apart by their order, so that
 * none gets lost.
 */
function byKey<Entry>(entries: Entries<Entry>, keyOf: KeyOf<Entry>): Map<string, Entry> {
  const keyed = new Map<string, Entry>()
  for (const entry of entries ?? []) {
    let key = comparedText([plainText(keyOf(entry))])
    while (keyed.has(key)) key += '+'
    keyed.set(key, entry)
  }
  return keyed
}

/**
 * Returns an empty stand-in for an entry that one side lacks: the same entry with an empty `madeOf` list, or an object without fields.
 */
const noneOf = <Entry>(entry: Entry, madeOf?: keyof Entry) => (madeOf ? { ...entry, [madeOf]: [] } : {}) as Entry

/** Merges a list: applies the edits of this user since `base` to the server's present list. */
function mergeEntries<Entry>(
  mine: Entries<Entry>,
  base: Entries<Entry>,
  theirs: Entries<Entry>,
  { keyOf = itself, fields, madeOf, given, settle }: Partial<ListRule<Entry>> = {},
): Entry[] {
  const [mineByKey, baseByKey, theirsByKey] = [byKey(mine, keyOf), byKey(base, keyOf), byKey(theirs, keyOf)]
  const isTouched = (key: string) => !alike(mineByKey.get(key), baseByKey.get(key))
  const result: Entry[] = []
  /** Adds an entry that this user has edited, merged field by field. */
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

/**
 * Maps the key of each removed entry to the key of the new entry in its place. Both may be the same entry with an edited text: an
 * entry without a code has its text as its key.
 */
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

/** Edit by this user that was sent without a response: `typed` is the sent version, `from` the version before the edit. */
export interface Edit<Value> {
  typed: Value
  from: Value
}

/**
 * Returns the base with those parts of a pending edit that `theirs` shows: they have arrived, and are no edits of colleagues. Example:
 * the user has added 甲 to a list, and the server now has 甲 and 乙. Then 甲 belongs to the base, and 乙 doesn't.
 */
export function withShown<Form extends object>(
  base: Form,
  theirs: Partial<Form>,
  { typed, from }: Edit<Partial<Form>>,
  { mergeRules = {}, together = [] }: Merging<Form> = {},
): Form {
  const shown = { ...base }
  // Fields that the pending save doesn't contain were not edited.
  for (const field of (Object.keys(theirs) as (keyof Form)[]).filter((name) => typed[name] !== undefined)) {
    const group = together.find((fields) => fields.includes(field) && fields.some((name) => !same(typed[name], from[name])))
    const isWhole = group?.every((name) => same(typed[name], theirs[name]))
    const value = () => shownValue(base[field], theirs[field], typed[field], from[field], mergeRules[field] as AnyRule | undefined)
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
  return withShown((base ?? {}) as Fields, (theirs ?? {}) as Fields, edit, {
    mergeRules: rule === 'fields' ? {} : (rule as MergeRules<Fields>),
  })
}

function shownEntries(versions: Entries<unknown>[], { keyOf = itself, ...rule }: Partial<ListRule<unknown>> = {}): unknown[] {
  const [base, theirs, typed, from] = versions.map((entries) => byKey(entries, keyOf)) as [Keyed, Keyed, Keyed, Keyed]
  const keys = [...new Set([...theirs.keys(), ...base.keys()])]
  const shown = keys.map((key) => shownEntry(base.get(key), theirs.get(key), typed.get(key), from.get(key), rule))
  // If no entry differs from the base, the base keeps its order. Another order on the server doesn't show that the edit has arrived.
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
  // An added entry counts as arrived even if it reads differently on the server: a role is sent by its code and comes back with its
  // name.
  if (!fields) return typed && !from ? theirs : base
  const none = noneOf(theirs, madeOf)
  return shownValue(base ?? none, theirs, typed ?? none, from ?? none, fields)
}
