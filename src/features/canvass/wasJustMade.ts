import dayjs from 'dayjs'

/** Whether a visit has been saved although its answer got lost: the same one may well be made twice, but not within minutes. */
export const wasJustMade = <Visit extends { visitDate?: string }>(visits: Visit[] | null, isSame: (visit: Visit) => boolean) =>
  !!visits?.some((visit) => isSame(visit) && Math.abs(dayjs().diff(visit.visitDate, 'minute')) < 10)
