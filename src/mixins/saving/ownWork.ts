import { copy, same, shownText } from '@/common/utils/copy'
import type { Pending } from './attempts'
import { besideTexts, type Edit, mergeLoaded, type MergeRules, type Merging, withShown } from './mergeLoaded'
import { fromStored, type StoredParts, toStored } from './storedParts'

interface Settings<Form> extends Merging<Form> {
  storedParts?: StoredParts<Form>
}

/**
 * Tells this user's edits of a record apart from the edits of colleagues. Create it with the record as the user first sees it.
 *
 * If the server shows data of a pending save, this data counts as the user's own. Example: the user adds 甲 to a list, the response
 * gets lost, and the user removes 甲 again. The next save removes 甲 on the server, too, even if the first save arrived late.
 */
export function createOwnWork<Form extends object>(seen: Form, { storedParts = {}, ...merging }: Settings<Form> = {}) {
  const asStored = <Part extends Partial<Form>>(form: Part): Part => toStored(form, storedParts as StoredParts<Part>)
  const base = copy(asStored(seen))
  let saves: (Edit<Partial<Form>> & { attempt: Pending })[] = []
  /** Merge rules for texts that the app has written anew, until the texts are saved. */
  const newTexts: MergeRules<Form> = {}

  function pendingSaves() {
    // Updates the addresses of photos in these saves. An uploaded photo gets another address.
    for (const save of saves) Object.assign(save, { typed: asStored(save.typed), from: asStored(save.from) })
    return saves.filter(({ attempt }) => attempt.isPending)
  }

  /**
   * Returns the base against which the loaded record is compared: the record as last known, plus the pending saves that the loaded
   * record shows. Differences from this base are edits of colleagues.
   */
  function baseWith(loaded: Partial<Form>): Form {
    return pendingSaves().reduce((both, edit) => withShown(both, loaded, edit, merging), base)
  }

  /**
   * Forgets what pending saves hold of these fields, because the server has them now. `settled`: the saves in question, by default
   * all.
   */
  function settle(fields: Partial<Form>, settled = saves): void {
    const without = (version: Partial<Form>) => {
      const rest = { ...version }
      for (const field of Object.keys(fields) as (keyof Form)[]) delete rest[field]
      return rest
    }
    saves = saves.map((save) => (settled.includes(save) ? { ...save, typed: without(save.typed), from: without(save.from) } : save))
  }

  const rules = (): MergeRules<Form> => ({ ...merging.mergeRules, ...newTexts })

  /** Merges the server's record into the form: the user's edits since `mergeBase` stay. */
  function merge(form: Form, mergeBase: Form, theirs: Partial<Form>): void {
    const merged = asStored(form)
    mergeLoaded(merged, mergeBase, asStored(theirs), { ...merging, mergeRules: rules() })
    for (const field of Object.keys(theirs) as (keyof Form)[]) form[field] = fromStored(field, merged, storedParts, [form, theirs])
  }

  /**
   * Merges a loaded record into the open form. Texts that the user has edited take in the lines of colleagues only at a save
   * (`isSaving`), so that they don't change while the user writes.
   */
  function take(form: Form, loaded: Partial<Form>, isSaving = false): void {
    const stored = asStored(loaded)
    const shown = pendingSaves().filter((edit) => !same(withShown(base, stored, edit, merging), base))
    Object.assign(base, baseWith(stored))
    merge(form, base, isSaving ? loaded : besideTexts(form, base, loaded, rules()))
    settle(stored, shown)
  }

  /** Notes a pending save. Call right before the form is sent. */
  function note(attempt: Pending, form: Partial<Form>): void {
    // Includes the earlier pending saves: setting a value back after such a save is an edit, too.
    const from = pendingSaves().reduce((both, edit) => withShown(both, edit.typed, edit, merging), base)
    saves = [...pendingSaves(), { attempt, typed: copy(asStored(form)), from: copy(from) }]
  }

  /**
   * Returns the `renew` of a change, which merges the content with the present record. `now` loads this record. `show` receives the
   * record, too, for the form on the page.
   */
  const renew =
    <Sent extends Partial<Form>>(now: (sent: Sent) => Promise<Partial<Form> | null | undefined>, show?: (loaded: Partial<Form>) => void) =>
    async (form: Sent, attempt: Pending): Promise<Sent> => {
      note(attempt, form)
      const loaded = await now(form)
      if (loaded) merge(form as object as Form, copy(baseWith(asStored(loaded))), loaded)
      if (loaded) show?.(loaded)
      return form
    }

  /** Notes that the server has these fields: they become part of the base. */
  function saved(form: Partial<Form>): void {
    Object.assign(base, copy(asStored(form)))
    for (const field of Object.keys(form) as (keyof Form)[]) delete newTexts[field]
    settle(form)
  }

  /** Notes that the app has replaced a text: the merge then brings back no lines of the old text. */
  const wroteAnew = (field: keyof Form) => void Object.assign(newTexts, { [field]: 'new lines' })

  const isTouched = (form: Form, field: keyof Form) =>
    !same(asStored(form)[field], base[field]) ||
    pendingSaves().some(({ typed, from }) => typed[field] !== undefined && !same(typed[field], from[field]))

  /**
   * Tells whether the form has unsaved changes. A value that the user has changed back doesn't count, unless a pending save may have
   * stored the other value. The fields in `except` never count.
   */
  const isChanged = (form: Form, except: (keyof Form)[] = []) =>
    [{ typed: asStored(form), from: base }, ...pendingSaves()].some(({ typed, from }) => differ(typed, from, except))

  return { base, take, note, renew, saved, wroteAnew, isTouched, isChanged }
}

const differ = <Form extends object>(one: Partial<Form>, other: Partial<Form>, except: (keyof Form)[]) =>
  (Object.keys({ ...one, ...other }) as (keyof Form)[]).some(
    (field) => !except.includes(field) && shownText(one[field]) !== shownText(other[field]),
  )
