/** What an answer brings into a form: its own fields only. Where the server holds false, 0 or an empty text, that is the usual value. */
export function storedValues<Form extends object>(blank: Form, stored: Partial<Form>): Form {
  const values = { ...blank }
  for (const field of Object.keys(blank) as (keyof Form)[]) values[field] = stored[field] || blank[field]
  return values
}
