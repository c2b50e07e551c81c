import { electors, type Elector } from './electors'
import { tickets, ticketsOf, type Ticket } from './tickets'
import { visits, type Visit } from './visits'

/** An elector with all visits and tickets, the earliest first. */
export interface Voter {
  elector: Elector
  visits: Visit[]
  tickets: Ticket[]
}

export const voterOf = (elector: Elector): Voter => ({
  elector,
  visits: visits.filter(({ electorCode }) => electorCode === elector.code),
  tickets: ticketsOf(elector),
})

/** Returns all voters of a meeting. Groups visits and tickets only once, as there may be thousands of voters. */
export function votersIn(subjectCode: unknown): Voter[] {
  const visitsByElector = byElector(visits)
  const ticketsByElector = byElector(tickets)
  return electors
    .filter((elector) => elector.subjectCode === subjectCode)
    .map((elector) => ({
      elector,
      visits: visitsByElector.get(elector.code) ?? [],
      tickets: ticketsByElector.get(elector.code) ?? [],
    }))
}

function byElector<Row extends { electorCode: string }>(rows: Row[]): Map<string, Row[]> {
  const groups = new Map<string, Row[]>()
  for (const row of rows) {
    const group = groups.get(row.electorCode)
    if (group) group.push(row)
    else groups.set(row.electorCode, [row])
  }
  return groups
}

export const joinCodes = ({ tickets }: Voter) =>
  tickets
    .map(({ joinCode }) => joinCode)
    .filter(Boolean)
    .join('、')

/** Returns the phone numbers that turned out to be wrong during a call. */
export const wrongPhones = ({ visits }: Voter) => visits.flatMap(({ result, calledPhone }) => (result === 310 && calledPhone) || [])

/** Returns true if a visit has found that the owner lives elsewhere. */
export const isLetOut = ({ visits }: { visits: { result: number }[] }) => visits.some(({ result }) => result === 105)
