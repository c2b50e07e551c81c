// A run of the tests, and all that it starts, goes by one clock: from the same weekday morning each time, or from the
// moment that AT names, as in `AT='2027-02-12 10:40'`. Both are Shanghai time.
const start = process.env.AT || '2027-06-16 09:30'
const startsAt = Date.parse(`${start}+08:00`)
if (Number.isNaN(startsAt)) throw new Error(`AT is written like 2027-02-12 10:40, not "${start}"`)

/** How far the clock is ahead of the machine's. The first process fixes it, and hands it down with its environment. */
export const clockOffset = Number((process.env.CLOCK_OFFSET ??= String(startsAt - Date.now())))

/** Shifts `Date` and nothing else: timers, frames and `performance` run as ever. Pages and the backend get it as source. */
export function shiftClock(offset: number) {
  const machineTime = Date.now
  const now = () => machineTime() + offset
  Date.now = now
  Date.prototype.constructor = globalThis.Date = new Proxy(Date, {
    apply: (date) => new date(now()).toString(),
    construct: (date, values, called) => Reflect.construct(date, values.length ? values : [now()], called),
  })
}

/** For the environment of a process that runs beside the tests. */
export const shiftedNode = `${process.env.NODE_OPTIONS ?? ''} --import data:text/javascript,${encodeURIComponent(`(${shiftClock})(${clockOffset})`)}`

shiftClock(clockOffset)
