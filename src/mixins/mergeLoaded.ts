import { copy, same } from './copy'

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
