const white = '#fff'
const ink = 'var(--ink)'

/** Returns the luminance of a colour channel. */
const light = (channel: number) => (channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4)

/** Returns the text colour for a background whose colour comes from the server: white, or dark if white would be unreadable. */
export function wordsOn(ground = ''): string {
  const digits = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(ground.trim())?.[1]
  if (!digits) return white
  const channels = digits.length === 3 ? digits.split('').map((digit) => digit + digit) : digits.match(/../g)!
  const [red, green, blue] = channels.map((pair) => light(parseInt(pair, 16) / 255))
  const luminance = 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!
  return 1.05 / (luminance + 0.05) < 3 ? ink : white
}
