/*
 * Derives the past of a demo elector from the meeting, the house and the elector's index, with no
 * random choice. The ticket and visit collections each call it separately with the same index, so
 * both halves of a history have to come out alike on every call. Histories written by hand take
 * precedence over the rotating patterns.
 */
import dayjs from 'dayjs'
import { now } from '../../time'
import { ownerPhones } from '../communities/households'
import { meetingByCode } from '../meetings/activities'
import { canvassedHouses } from './canvassedHouses'
import type { Elector } from './electors'
import { ticket, visit, type History } from './history'

/**
 * Returns the visits and tickets of an elector until yesterday. They depend only on the elector's place, so that every start shows the
 * same.
 */
export function demoHistory({ subjectCode, household }: Elector, index: number): History {
  const { startDate, endDate } = meetingByCode(subjectCode)
  if (now() < startDate) return {}
  const known = subjectCode === 'VS1201' && canvassedHouses[household.houseName]
  if (known) return known()
  // If the meeting ended three full days ago, index 5 gives 4 + 1 + 5 = 10 days, which is before
  // the end. With more than a day left, the first term is 0 and the result is 1 to 12.
  const days = Math.max(0, dayjs().diff(endDate, 'day') + 1) + 1 + (index % 12)
  const calledPhone = ownerPhones(household).split('/')[0]
  // Counting from 20000 keeps these codes apart from the K103.. codes of the canvassed houses.
  const joinCode = `K${20_000 + index}`
  // There were no calls yesterday.
  const daysSinceCall = Math.max(days, 2)
  const byPhone = (): History => ({
    visits: [visit(daysSinceCall, 1, 316, { calledPhone, joinCode })],
    tickets: [ticket(daysSinceCall, 3, 3, joinCode)],
  })
  if (subjectCode === 'VS1202' && /^[12]幢/.test(household.houseName)) return byPhone()
  const online = () => ({ tickets: [ticket(days, 3, 1, joinCode)] })
  const atTheDoor = (result: number, given = {}) => visit(days, 3, result, given)
  const usual: (() => History)[] = [
    online,
    () => ({}),
    () => ({ visits: [atTheDoor(100, { joinCode })], tickets: [ticket(days, 3, 2, joinCode)] }),
    () => ({ visits: [atTheDoor(104, { remark: '敲门无人应，已在门把手挂通知单' })] }),
    online,
    () => ({ visits: [atTheDoor(101, { joinCode, remark: '周日傍晚来取' })], tickets: [ticket(days, 2, 2, joinCode)] }),
    byPhone,
    () => ({ visits: [atTheDoor(105, { remark: '租客应门，业主在外地' })] }),
    () => ({ visits: [visit(daysSinceCall, 1, 303, { calledPhone })] }),
    () => ({ visits: [atTheDoor(100, { joinCode })], tickets: [ticket(days, 4, 2, joinCode)] }),
  ]
  // Index 26 picks entry 6, the phone vote. The entries are functions, so only the chosen history
  // is built.
  return usual[index % usual.length]()
}
