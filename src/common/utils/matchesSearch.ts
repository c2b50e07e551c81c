/**
 * Returns true if one of the texts contains the search text, or if the search text is empty. Blanks around the search text don't
 * count. Some texts may be missing, such as the name of a record.
 */
export function matchesSearch(search: string, ...texts: (string | null | undefined)[]): boolean {
  const wanted = search.trim()
  return !wanted || texts.some((text) => text?.includes(wanted))
}
