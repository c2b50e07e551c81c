/** What a text says; one that is no JSON says itself. */
export function readJson(text: string): unknown {
  try {
    return text && JSON.parse(text)
  } catch {
    return text
  }
}
