/** Returns a record with its fields in the order of their names, so that equal records become equal texts. */
export function sortFields(record: object): object {
  const fields = record as Record<string, unknown>
  const sorted: typeof fields = {}
  for (const name of Object.keys(fields).sort()) sorted[name] = fields[name]
  return sorted
}
