import { electors, type Elector } from './electors'
import { tickets, ticketsOf, type Ticket } from './tickets'
import { visits, type Visit } from './visits'

/** An elector with everything that has happened, the earliest first. */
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

/** All voters of a meeting; thousands of them are put together in one go. */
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

/** Numbers under which somebody else answered, or nobody ever. */
export const wrongPhones = ({ visits }: Voter) => visits.flatMap(({ result, calledPhone }) => (result === 310 && calledPhone) || [])

/** The owner lives elsewhere. */
export const isLetOut = ({ visits }: { visits: { result: number }[] }) => visits.some(({ result }) => result === 105)
