import { copy, same } from './copy'
import { type Edit, mergeLoaded, type Merging } from './mergeLoaded'
import type { Renewal } from './renewal'

/**
 * Keeps what this user does to a record apart from what others do to it meanwhile. To be created with the record as he first
 * sees it. What he has sent without an answer stays his until a save is answered, or a load has merged: what he then takes back
 * is taken back on the server, too.
 */
export function createOwnWork<Form extends object>(seen: Form, merging?: Merging<Form>) {
  const inStep = copy(seen)
  let sent: Edit<Partial<Form>>[] = []

  /** Brings what was loaded into the form that he goes on with. */
  function take(form: Form, loaded: Partial<Form>): void {
    mergeLoaded(form, inStep, loaded, merging, sent)
    settle(loaded)
  }

  /** Of these fields everybody knows what the server has. */
  function settle(fields: Partial<Form>): void {
    const without = (version: Partial<Form>) => {
      const rest = { ...version }
      for (const field of Object.keys(fields) as (keyof Form)[]) delete rest[field]
      return rest
    }
    sent = sent.map(([mine, before]) => [without(mine), without(before)])
  }

  /** To be called right before the form is sent. What it gives is called where nobody is in doubt about that any more. */
  function note(form: Partial<Form>): () => void {
    const attempt: Edit<Partial<Form>> = [copy(form), copy(inStep)]
    sent = [attempt, ...sent]
    return () => void (sent = sent.filter((other) => other !== attempt))
  }

  /**
   * For the `renew` of a change: what is sent, with what others have done since. `now` gives the record as it is by then. With
   * `show` the form on the page takes that in, too.
   */
  function renew<Sent extends Partial<Form>>(
    now: (sent: Sent) => Promise<Partial<Form> | null | undefined>,
    show?: (loaded: Partial<Form>) => void,
  ): Renewal<Sent> {
    let settled: (() => void) | undefined
    async function withOthers(form: Sent): Promise<Sent> {
      const typed = copy(form)
      try {
        const loaded = await now(form)
        if (loaded) mergeLoaded<Form>(form as object as Form, copy(inStep), loaded, merging, sent)
        if (loaded) show?.(loaded)
        return form
      } finally {
        settled = note(show ? form : typed)
      }
    }
    return Object.assign(withOthers, { settled: () => settled?.() })
  }

  /** The server has it. */
  function saved(form: Partial<Form>): void {
    Object.assign(inStep, copy(form))
    settle(form)
  }

  const isTouched = (form: Form, field: keyof Form) =>
    [[form, inStep], ...sent].some(([mine, before]) => !same(mine![field], before![field]))

  return { inStep, take, note, renew, saved, isTouched }
}
