const periods = [
  ['09:00', '12:30'],
  ['14:00', '20:30'],
] as const

/** Tells whether owners may be called at this time of day. The phone's own clock counts. */
export function checkCsCallAllow(time: Date): boolean {
  const clock = [time.getHours(), time.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':')
  return periods.some(([from, until]) => clock >= from && clock < until)
}
