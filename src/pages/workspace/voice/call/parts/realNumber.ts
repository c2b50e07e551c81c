import type { CallNumber } from '@/common/api/calls'

/** Decodes Base64 as UTF-8. Accepts the URL-safe alphabet, too. */
function decode(text: string): string {
  const bytes = atob(text.replace(/-/g, '+').replace(/_/g, '/'))
  return new TextDecoder().decode(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0)))
}

/**
 * Returns the real number behind a masked one, or undefined if the data can't be decoded. The real number is only sent to the server,
 * never shown.
 */
export function realNumber({ ecData }: Pick<CallNumber, 'ecData'>): string | undefined {
  try {
    return decode(decode(ecData)).split('_')[1]
  } catch {
    return undefined
  }
}
