import { fail } from '../../service'
import { ownerNames, ownerPhones, ownersOf } from '../communities/households'
import { electorByCode } from '../electors/electors'
import type { Visit } from '../electors/visits'
import { joinStatusOf } from '../electors/voteCounts'
import { votersIn, type Voter } from '../electors/voters'

/** Owners who are called for a vote, with their houses that may vote. */
export interface Callee {
  /** Elector code of the owners' first house. */
  code: string
  houses: Voter[]
}

export function calleesOf(subjectCode: unknown): Callee[] {
  const callees: Callee[] = []
  const byOwner = new Map<string, Callee>()
  for (const voter of votersIn(subjectCode).filter(({ elector }) => elector.rightsStatus === 1)) {
    const owners = ownersOf(voter.elector.household).map(({ code }) => code)
    let callee = owners.map((code) => byOwner.get(code)).find(Boolean)
    if (!callee) callees.push((callee = { code: voter.elector.code, houses: [] }))
    callee.houses.push(voter)
    for (const code of owners) byOwner.set(code, callee)
  }
  return callees
}

/** Finds the callee by the elector code of any of the houses. */
export const calleeByCode = (code: unknown): Callee =>
  calleesOf(electorByCode(code).subjectCode).find(({ houses }) => houses.some(({ elector }) => elector.code === code)) ?? fail('选民不存在')

export const householdsOf = ({ houses }: Callee) => houses.map(({ elector }) => elector.household)

const joined = (texts: string[]) => [...new Set(texts.flatMap((text) => text.split('/')))].filter(Boolean)

export const namesOf = (callee: Callee) => joined(householdsOf(callee).map(ownerNames)).join('/')
export const phonesOf = (callee: Callee) => joined(householdsOf(callee).map(ownerPhones))

/** Returns the visits to all houses of the callee, the earliest first. */
export const visitsTo = ({ houses }: Callee): Visit[] =>
  houses.flatMap(({ visits }) => visits).sort((one, other) => one.visitDate.localeCompare(other.visitDate))

export const wasCalled = ({ houses }: Callee) => houses.some(({ visits }) => visits.some(({ visitType }) => visitType === 1))

/** Returns the highest join status of the callee's houses (see `joinStatusOf`). */
export const statusOf = ({ houses }: Callee) => Math.max(...houses.map(({ tickets }) => joinStatusOf(tickets)))
