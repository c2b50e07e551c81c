import type { CallNumber } from '@/common/api/calls'

/** Base64 of UTF-8, also with the letters that addresses allow. */
function decode(text: string): string {
  const bytes = atob(text.replace(/-/g, '+').replace(/_/g, '/'))
  return new TextDecoder().decode(Uint8Array.from(bytes, (byte) => byte.charCodeAt(0)))
}

/** The number behind the shown one, which is for the server only; undefined where it can't be read. */
export function realNumber({ ecData }: Pick<CallNumber, 'ecData'>): string | undefined {
  try {
    return decode(decode(ecData)).split('_')[1]
  } catch {
    return undefined
  }
}
