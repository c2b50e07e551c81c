// All processes of a test run share one clock. The clock starts on the same weekday morning each time, or at the time in AT, as in
// `AT='2027-02-12 10:40'`. Both are Shanghai time.
const start = process.env.AT || '2027-06-16 09:30'
const startsAt = Date.parse(`${start}+08:00`)
if (Number.isNaN(startsAt)) throw new Error(`AT is written like 2027-02-12 10:40, not "${start}"`)

/**
 * Milliseconds by which the clock is ahead of the machine's. The first process sets the value, and its environment passes the value on
 * to other processes.
 */
export const clockOffset = Number((process.env.CLOCK_OFFSET ??= String(startsAt - Date.now())))

/** Shifts only `Date`: timers, frames and `performance` run as usual. Pages and the backend get this function as source text. */
export function shiftClock(offset: number) {
  const machineTime = Date.now
  const now = () => machineTime() + offset
  Date.now = now
  Date.prototype.constructor = globalThis.Date = new Proxy(Date, {
    apply: (date) => new date(now()).toString(),
    construct: (date, values, called) => Reflect.construct(date, values.length ? values : [now()], called),
  })
}

/** `NODE_OPTIONS` for a process that runs beside the tests, so that it uses the shifted clock. */
export const shiftedNode = `${process.env.NODE_OPTIONS ?? ''} --import data:text/javascript,${encodeURIComponent(`(${shiftClock})(${clockOffset})`)}`

shiftClock(clockOffset)
