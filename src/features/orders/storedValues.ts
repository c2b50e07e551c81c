/** What an answer brings into a form: its own fields only, and never false, 0 or an empty text, which leave the form as it is. */
export function storedValues<Form extends object>(blank: Form, stored: Partial<Form>): Partial<Form> {
  const values: Partial<Form> = {}
  for (const field of Object.keys(blank) as (keyof Form)[]) {
    if (stored[field]) values[field] = stored[field]
  }
  return values
}
