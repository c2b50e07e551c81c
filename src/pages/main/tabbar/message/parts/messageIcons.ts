/** Icons and colours by position on the list. After the last entry they start again. */
const icons: [icon: string, color: string][] = [
  ['i-ph-bell-fill', '#2468de'],
  ['i-ph-clipboard-text-fill', '#a86400'],
  ['i-ph-check-circle-fill', '#16805a'],
  ['i-ph-users-three-fill', '#6a55c9'],
  ['i-ph-megaphone-fill', '#c04f38'],
  ['i-ph-calendar-check-fill', '#0e7c8c'],
  ['i-ph-envelope-simple-fill', '#b8326a'],
  ['i-ph-buildings-fill', '#3d6a9e'],
  ['i-ph-chat-circle-dots-fill', '#4a7a1e'],
  ['i-ph-signature-bold', '#8b4fb0'],
  ['i-ph-phone-call-fill', '#b54a10'],
  ['i-ph-shield-check-fill', '#0b7a68'],
  ['i-ph-house-line-fill', '#4257c9'],
  ['i-ph-wrench-fill', '#7a6410'],
  ['i-ph-flag-fill', '#a83a52'],
]

/**
 * The remainder makes the 15 entries repeat: position 14 gives the flag, 15 the bell again. The
 * position must be a whole number from 0 up; -1 finds no entry, and taking it apart throws.
 */
export function messageIcon(position: number): { icon: string; color: string } {
  const [icon, color] = icons[position % icons.length]
  return { icon, color }
}
