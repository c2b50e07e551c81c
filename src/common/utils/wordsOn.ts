const white = '#fff'
const ink = 'var(--ink)'

/** How much light a channel of a colour gives. */
const light = (channel: number) => (channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4)

/** The colour of words on a ground whose colour comes from outside: white, or ink where that couldn't be read. */
export function wordsOn(ground = ''): string {
  const digits = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(ground.trim())?.[1]
  if (!digits) return white
  const channels = digits.length === 3 ? digits.split('').map((digit) => digit + digit) : digits.match(/../g)!
  const [red, green, blue] = channels.map((pair) => light(parseInt(pair, 16) / 255))
  const luminance = 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!
  return 1.05 / (luminance + 0.05) < 3 ? ink : white
}
