const marker = 'vexa//'

/**
 * Returns the code in the text of an invitation, or undefined for any other text. An invitation consists of a sentence, the marker and
 * the code. A text that begins with the marker is no invitation.
 */
export function sharedCodeIn(text: string): string | undefined {
  const place = text.indexOf(marker)
  return place > 0 ? text.slice(place + marker.length) : undefined
}
