/*
 * Turns a number of days into plans for demo visits and tickets; time, operator and call length
 * all follow from that number, so a visit and a ticket of the same day also share their time.
 */
import { day } from '../../time'
import type { TicketPlan } from './tickets'
import type { VisitPlan } from './visits'

/** Visits to an elector, and the elector's tickets, the earliest first. */
export interface History {
  visits?: VisitPlan[]
  tickets?: TicketPlan[]
}

const operators = [
  { opCode: 'OP1001', opName: '沈嘉宁' },
  { opCode: 'OP1002', opName: '周启航' },
]

const byPhone = 1
const notReached = 303

/**
 * A call 15 days ago with result 305 gets 16:20, OP1002 and 1 + 3 = 4 minutes. `given` is spread
 * last, so it overrides these values.
 */
export const visit = (daysAgo: number, visitType: number, result: number, given: Partial<VisitPlan> = {}): VisitPlan => ({
  visitType,
  result,
  visitDate: day(-daysAgo, `${10 + (daysAgo % 9)}:20`),
  ...operators[daysAgo % 2],
  minutes: visitType === byPhone && result !== notReached ? 1 + (daysAgo % 4) : undefined,
  ...given,
})

export const ticket = (
  daysAgo: number,
  status: number,
  voteType: TicketPlan['voteType'],
  joinCode: string,
  given: Partial<TicketPlan> = {},
): TicketPlan => ({ status, voteType, joinCode, joinDate: day(-daysAgo, `${10 + (daysAgo % 9)}:20`), ...given })
