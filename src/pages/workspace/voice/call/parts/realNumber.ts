import type { CallNumber } from '@/common/api/calls'

/** Decodes Base64 as UTF-8. Accepts the URL-safe alphabet, too. */
function decode(text: string): string {
  const bytes = atob(text.replace(/-/g, '+').replace(/_/g, '/'))
  return new TextDecoder().decode(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0)))
}

/**
 * Returns the real number behind a masked one, or undefined if it can't be decoded. It is sent to the server only, and never shown.
 */
export function realNumber({ ecData }: Pick<CallNumber, 'ecData'>): string | undefined {
  try {
    return decode(decode(ecData)).split('_')[1]
  } catch {
    return undefined
  }
}
