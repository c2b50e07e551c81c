import dayjs from 'dayjs'

/** Format of a chosen time. Each part has a wheel. */
export type TimeFormat = 'YYYY-MM-DD HH:mm:ss' | 'YYYY-MM-DD HH:mm' | 'YYYY-MM-DD' | 'YYYY-MM' | 'YYYY' | 'HH:mm:ss' | 'HH:mm'

/**
 * `plan`: a future time. If the wheels open in December and the user turns on to January, the year turns, too. `past`: today is the
 * last day that can be chosen.
 */
export type TimeKind = 'plan' | 'past'

const units = { YYYY: '年', MM: '月', DD: '日', HH: '时', mm: '分', ss: '秒' }
type Unit = keyof typeof units

/** Number of years that are offered by default before and after the present year. */
const yearsAround = 10

interface WheelOptions {
  withSeconds?: boolean
  /** With 10, the user can choose the minutes 00, 10, 20 …, and the minute of the given time. */
  minuteStep?: number
  /** First and last time that can be chosen. */
  earliest?: string
  latest?: string
  kind?: TimeKind
  start?: string | null
}

const momentOf = (text?: string | null) => dayjs(/^\d+:/.test(text ?? '') ? `2000-01-01 ${text}` : text || null)
const endOfToday = () => dayjs().endOf('day').format('YYYY-MM-DD HH:mm:ss')

export function createTimeWheels(
  format: TimeFormat,
  { withSeconds = false, minuteStep = 1, kind, start, earliest, latest = kind === 'past' ? endOfToday() : undefined }: WheelOptions = {},
) {
  const wheels = format.split(/\W/) as Unit[]
  if (withSeconds && !wheels.includes('ss')) wheels.push('ss')
  const bounds = [earliest, latest].map((text) => (text ? wheels.map((unit) => momentOf(text).format(unit)) : undefined))

  /**
   * Returns the time at which the wheels open without a value: the present time, or the start of the period if one is given. A start
   * earlier today doesn't count.
   */
  function usualMoment() {
    const [from, now] = [momentOf(start), dayjs()]
    return from.isValid() && !(from.isSame(now, 'day') && from.isBefore(now)) ? from : now
  }

  /** Minute of the value: it can be chosen also if it lies between two steps, as in 23:59. */
  let ownMinute: number | undefined

  /** Returns where the wheels open: at the value itself, or else at the usual moment, moved on to the next step. */
  function startAt(value?: string | null): string[] {
    const given = momentOf(value)
    if (given.isValid() && !given.isBefore(momentOf(start))) {
      ownMinute = given.minute()
      return wheels.map((unit) => given.format(unit))
    }
    const moment = usualMoment()
    const next = moment.add(Math.ceil(moment.minute() / minuteStep) * minuteStep - moment.minute(), 'minute')
    return wheels.map((unit) => next.format(unit))
  }

  function numbersOf(unit: Unit, [year, month]: string[]): [first: number, last: number] {
    const thisYear = dayjs().year()
    if (unit === 'YYYY') return [Math.min(thisYear - yearsAround, Number(year)), Math.max(thisYear + yearsAround, Number(year))]
    if (unit === 'MM') return [1, 12]
    if (unit === 'DD') return [1, dayjs(`${year}-${month}-01`).daysInMonth()]
    return [0, unit === 'HH' ? 23 : 59]
  }

  /**
   * Returns the first and last value of a wheel. A bound limits a wheel only while all wheels before it stand at that bound: if
   * 2026-05 is the earliest month, the months begin with May only in 2026.
   */
  function rangeOf(wheel: number, chosen: string[]): [first: number, last: number] {
    const range = numbersOf(wheels[wheel], chosen)
    return range.map((end, side) => {
      const bound = bounds[side]
      return bound?.slice(0, wheel).every((value, before) => value === chosen[before]) ? Number(bound[wheel]) : end
    }) as typeof range
  }

  const columnsFor = (chosen: string[]) =>
    wheels.map((unit, wheel) => {
      const [first, last] = rangeOf(wheel, chosen)
      const step = unit === 'mm' ? minuteStep : 1
      return Array.from({ length: last - first + 1 }, (_, position) => first + position)
        .filter((number) => (number - first) % step === 0 || number === ownMinute)
        .map((number) => {
          const value = String(number).padStart(2, '0')
          return { value, text: value + units[unit] }
        })
    })

  /**
   * Returns an existing time within the bounds: the 31st becomes the last day of a shorter month, and a value beyond a bound becomes
   * the bound.
   */
  function settle(chosen: string[]): string[] {
    const settled = [...chosen]
    wheels.forEach((_unit, wheel) => {
      const [first, last] = rangeOf(wheel, settled)
      settled[wheel] = String(Math.max(first, Math.min(last, Number(settled[wheel])))).padStart(2, '0')
    })
    return settled
  }

  /**
   * Returns a function that follows the user's turns of the wheels. If the wheels for a plan or for the end of a period open in
   * December, a turn to January or February also turns the year: 2026-12-31 becomes 2027-01-31. A turn back to December turns the year
   * back. Once the user has turned the year, it no longer turns by itself.
   */
  function turnsFrom(opened: string[]) {
    const nextYear = String(Number(opened[0]) + 1)
    let goesOn = Boolean(kind === 'plan' || start) && wheels[1] === 'MM' && opened[1] === '12'
    let standing = opened
    return function turn(turned: string[]): string[] {
      const [year, month, ...rest] = turned
      if (year !== standing[0]) goesOn = false
      const yearAlong = Number(month) <= 2 ? nextYear : month === '12' ? opened[0] : year
      return (standing = settle(goesOn ? [yearAlong, month, ...rest] : turned))
    }
  }

  const textOf = (chosen: string[]) => format.replace(/\w+/g, (unit) => settle(chosen)[wheels.indexOf(unit as Unit)])

  return { startAt, turnsFrom, columnsFor, settle, textOf }
}
