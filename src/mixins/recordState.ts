/** Loading for the first time; there; or not to be had, and then the page offers to load again. */
export type RecordState = 'loading' | 'ready' | 'failed'

const same = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)
export const copy = <Value>(value: Value): Value => (value === undefined ? value : JSON.parse(JSON.stringify(value)))

/**
 * Brings what the server holds into a form, field by field: what was touched since it was last in step
 * with the server stays as it is.
 */
export function mergeLoaded<Form extends object>(form: Form, inStep: Form, loaded: Partial<Form>): void {
  for (const field of Object.keys(loaded) as (keyof Form)[]) {
    if (same(form[field], inStep[field])) form[field] = copy(loaded[field]) as Form[keyof Form]
    inStep[field] = copy(loaded[field]) as Form[keyof Form]
  }
}
