/**
 * Returns the blank form, filled with the stored values. A stored false, 0 or empty text counts as no value: the field stays as in the
 * blank form.
 */
export function storedValues<Form extends object>(blank: Form, stored: Partial<Form>): Form {
  const values = { ...blank }
  for (const field of Object.keys(blank) as (keyof Form)[]) values[field] = stored[field] || blank[field]
  return values
}
