/** Parses a JSON text. Any other text is returned unchanged. */
export function readJson(text: string): unknown {
  try {
    return text && JSON.parse(text)
  } catch {
    return text
  }
}
