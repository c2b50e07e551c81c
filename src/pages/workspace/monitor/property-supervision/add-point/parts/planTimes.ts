export interface PlanTimes {
  /** A day, with its hours where they were set. */
  startTime: string
  endTime: string
}

export const dayOf = (time: string) => time.slice(0, 10)

/** Where a chosen day lies beyond the other end of the plan, it takes that along. */
export function withDay(times: PlanTimes, end: keyof PlanTimes, day: string): PlanTimes {
  const chosen: PlanTimes = { ...times, [end]: day }
  return chosen.startTime && chosen.endTime && dayOf(chosen.startTime) > dayOf(chosen.endTime) ? { startTime: day, endTime: day } : chosen
}

const withHours = (time: string, hours: string) => (/\d\d:\d\d/.test(time) ? time.slice(0, 16) : `${time} ${hours}`)

/** Hours that were set stay, to the minute; days alone are meant whole. */
export const timesToSend = ({ startTime, endTime }: PlanTimes): PlanTimes => ({
  startTime: withHours(startTime, '00:00'),
  endTime: withHours(endTime, '23:59'),
})
