/**
 * Whether one of the texts holds what is searched for, without the blanks around it. A record may lack some of the texts, such as
 * a name.
 */
export function matchesSearch(search: string, ...texts: (string | null | undefined)[]): boolean {
  const wanted = search.trim()
  return !wanted || texts.some((text) => text?.includes(wanted))
}
