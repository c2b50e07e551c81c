import type { Doubt } from './attempts'
import { copy, same, shownText } from './copy'
import { asKnown, asTold, type KnownParts } from './known'
import { besideTexts, type Edit, mergeLoaded, type MergeRules, type Merging, withShown } from './mergeLoaded'

interface Settings<Form> extends Merging<Form> {
  known?: KnownParts<Form>
}

/**
 * Keeps what this user does to a record apart from what others do to it meanwhile. To be created with the record as he first
 * sees it. What the server shows of a save that got no answer is his own work, all else is that of others: so what he then takes
 * back is taken back there, too, also where the save arrives late.
 */
export function createOwnWork<Form extends object>(seen: Form, { known = {}, ...merging }: Settings<Form> = {}) {
  const asStored = <Part extends Partial<Form>>(form: Part): Part => asKnown(form, known as KnownParts<Part>)
  const base = copy(asStored(seen))
  let saves: (Edit<Partial<Form>> & { attempt: Doubt })[] = []
  /** Texts that the app has written anew, until they are saved. */
  const newTexts: MergeRules<Form> = {}

  function inDoubt() {
    // What was sent may have got its address on the server since.
    for (const save of saves) Object.assign(save, { typed: asStored(save.typed), from: asStored(save.from) })
    return saves.filter(({ attempt }) => attempt.isInDoubt)
  }

  /** What both sides know, with those of his saves that the server shows. */
  function baseWith(loaded: Partial<Form>): Form {
    return inDoubt().reduce((both, edit) => withShown(both, loaded, edit, merging), base)
  }

  /** Of these fields everybody knows what the server has. */
  function settle(fields: Partial<Form>, settled = saves): void {
    const without = (version: Partial<Form>) => {
      const rest = { ...version }
      for (const field of Object.keys(fields) as (keyof Form)[]) delete rest[field]
      return rest
    }
    saves = saves.map((save) => (settled.includes(save) ? { ...save, typed: without(save.typed), from: without(save.from) } : save))
  }

  const rules = (): MergeRules<Form> => ({ ...merging.lists, ...newTexts })

  /** What he has made of the record `before`, done to it as it was loaded. */
  function merge(form: Form, mergeBase: Form, theirs: Partial<Form>): void {
    const merged = asStored(form)
    mergeLoaded(merged, mergeBase, asStored(theirs), { ...merging, lists: rules() })
    for (const field of Object.keys(theirs) as (keyof Form)[]) form[field] = asTold(field, merged, known, [form, theirs])
  }

  /** Brings what was loaded into the form that he goes on with; what was loaded to save it, into the texts that he has changed, too. */
  function take(form: Form, loaded: Partial<Form>, isSaving = false): void {
    const stored = asStored(loaded)
    const shown = inDoubt().filter((edit) => !same(withShown(base, stored, edit, merging), base))
    Object.assign(base, baseWith(stored))
    merge(form, base, isSaving ? loaded : besideTexts(form, base, loaded, rules()))
    settle(stored, shown)
  }

  /** To be called right before the form is sent: nobody knows yet whether it arrives. */
  function note(attempt: Doubt, form: Partial<Form>): void {
    // Who sets back what was sent before changes it, too.
    const from = inDoubt().reduce((both, edit) => withShown(both, edit.typed, edit, merging), base)
    saves = [...inDoubt(), { attempt, typed: copy(asStored(form)), from: copy(from) }]
  }

  /**
   * For the `renew` of a change: what is sent, with what others have done since. `now` gives the record as it is by then. With
   * `show` the form on the page takes that in, too.
   */
  const renew =
    <Sent extends Partial<Form>>(now: (sent: Sent) => Promise<Partial<Form> | null | undefined>, show?: (loaded: Partial<Form>) => void) =>
    async (form: Sent, attempt: Doubt): Promise<Sent> => {
      note(attempt, form)
      const loaded = await now(form)
      if (loaded) merge(form as object as Form, copy(baseWith(asStored(loaded))), loaded)
      if (loaded) show?.(loaded)
      return form
    }

  /** The server has it. */
  function saved(form: Partial<Form>): void {
    Object.assign(base, copy(asStored(form)))
    for (const field of Object.keys(form) as (keyof Form)[]) delete newTexts[field]
    settle(form)
  }

  /** The app has written this text in place of the one that stood there, which is no part of it. */
  const wroteAnew = (field: keyof Form) => void Object.assign(newTexts, { [field]: 'new lines' })

  const isTouched = (form: Form, field: keyof Form) =>
    !same(asStored(form)[field], base[field]) ||
    inDoubt().some(({ typed, from }) => typed[field] !== undefined && !same(typed[field], from[field]))

  /** Tells whether the form has unsaved changes. A value that was changed back is none, unless the server may hold the other one. */
  const isChanged = (form: Form) => [{ typed: asStored(form), from: base }, ...inDoubt()].some(({ typed, from }) => differ(typed, from))

  return { base, take, note, renew, saved, wroteAnew, isTouched, isChanged }
}

const differ = <Form extends object>(one: Form, other: Form) =>
  (Object.keys({ ...one, ...other }) as (keyof Form)[]).some((field) => shownText(one[field]) !== shownText(other[field]))
