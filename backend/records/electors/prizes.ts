import { collection } from '../../collection'
import { date } from '../../time'
import { electors, type Elector } from './electors'
import { ticketsOf } from './tickets'
import { joinStatusOf } from './voteCounts'

/** Gifts that were handed out. A household gets at most one gift. */
export const prizes = collection<{ electorCode: string; date: string }>(() =>
  electors
    .filter(({ subjectCode, household }) => subjectCode === 'VS1201' && household.houseName === '2幢1单元201室')
    .map(({ code }) => ({ electorCode: code, date: date(-4) })),
)

/** Returns why the household gets no gift, or undefined if the household may have a gift. */
export function prizeRefusal(elector: Elector, joinCode: string): string | undefined {
  const own = ticketsOf(elector)
  const given = prizes.find(({ electorCode }) => electorCode === elector.code)
  if (given) return `该户已于 ${given.date} 领取礼品`
  if (joinStatusOf(own) < 3) return '该户尚未投票，不能领取礼品'
  if (!own.some((ticket) => ticket.status === 3 && ticket.joinCode && joinCode.includes(ticket.joinCode)))
    return '选票待唱票，唱票后方可领取礼品'
}
