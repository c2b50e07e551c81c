export interface PlanTimes {
  /** First day of the plan, with a time of day if one was set. */
  startTime: string
  endTime: string
}

export const dayOf = (time: string) => time.slice(0, 10)

/** Returns the plan with a new first or last day. If the days would be in the wrong order, both become the new day. */
export function withDay(times: PlanTimes, end: keyof PlanTimes, day: string): PlanTimes {
  const chosen: PlanTimes = { ...times, [end]: day }
  return chosen.startTime && chosen.endTime && dayOf(chosen.startTime) > dayOf(chosen.endTime) ? { startTime: day, endTime: day } : chosen
}

const withHours = (time: string, hours: string) => (/\d\d:\d\d/.test(time) ? time.slice(0, 16) : `${time} ${hours}`)

/** Returns the times to send, without seconds. Without a time of day, the first day begins at 00:00 and the last day ends at 23:59. */
export const timesToSend = ({ startTime, endTime }: PlanTimes): PlanTimes => ({
  startTime: withHours(startTime, '00:00'),
  endTime: withHours(endTime, '23:59'),
})
