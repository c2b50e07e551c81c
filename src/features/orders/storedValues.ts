/**
 * Returns the fields of the blank form with their loaded values. If the server has no value, false, 0 or an empty text, the
 * field keeps its usual value.
 */
export function storedValues<Form extends object>(blank: Form, stored: Partial<Form>): Form {
  const values = { ...blank }
  for (const field of Object.keys(blank) as (keyof Form)[]) values[field] = stored[field] || blank[field]
  return values
}
