import type { VisitHouseQuery, VisitHouseSearch } from '@/common/api/pollElectors'
import { allPhones, ownerNames, type Household } from '../communities/households'
import { isLetOut } from './voters'

/** What canvassers look for a house by. */
export interface SoughtHouse {
  household: Household
  rightsStatus: number
  joinStatus: number
  /** As one text. */
  joinCodes: string
  /** In the order of their time. */
  visits: { visitType?: unknown; result: number; visitDate: string }[]
}

export type HouseSearch = Partial<Omit<VisitHouseQuery, keyof VisitHouseSearch>> & { search?: string }

const atTheDoor = 3
const byPhone = 1

/** By `visitAction`: never visited, never at the door, never by phone, and whoever is none of these. */
function hasVisitAction({ visits }: SoughtHouse, action: number): boolean {
  const had = (type: number) => visits.some(({ visitType }) => visitType === type)
  if (action === 1) return visits.length === 0
  if (action === 2) return !had(atTheDoor)
  if (action === 3) return !had(byPhone)
  return had(atTheDoor) && had(byPhone)
}

function matches(house: SoughtHouse, asked: HouseSearch): boolean {
  const { household, rightsStatus, joinStatus, joinCodes, visits } = house
  const { addrId, visitAction, visitResult = [], voteResult = [], tagCodeList = [], excludeLived } = asked
  const search = (asked.search ?? '').trim().toLowerCase()
  const texts = () => [household.houseName, ownerNames(household), allPhones(household), joinCodes]
  return (
    (!addrId || household.path.includes(Number(addrId))) &&
    (!asked.rightsStatus || rightsStatus === asked.rightsStatus) &&
    (!visitAction || hasVisitAction(house, visitAction)) &&
    (visitResult.length === 0 || visitResult.includes(visits.at(-1)?.result ?? 0)) &&
    (voteResult.length === 0 || voteResult.includes(joinStatus)) &&
    (excludeLived !== 1 || !isLetOut(house)) &&
    (tagCodeList.length === 0 || tagCodesOf(household).some((code) => tagCodeList.includes(code))) &&
    (!search || texts().some((text) => text.toLowerCase().includes(search)))
  )
}

/** "-1" stands for a house without any. */
const tagCodesOf = ({ tags }: Household) => (tags.length ? tags.map(({ tagCode }) => tagCode) : ['-1'])

/** Houses come in the order of their names; whichever was never visited comes last in the order of visits. */
function inOrder<House extends SoughtHouse>(houses: House[], order = 1): House[] {
  if (order < 3) return order === 2 ? houses.reverse() : houses
  const latest = ({ visits }: House) => visits.at(-1)?.visitDate
  const visited = houses.filter(latest).sort((one, other) => latest(one)!.localeCompare(latest(other)!))
  return [...(order === 4 ? visited.reverse() : visited), ...houses.filter((house) => !latest(house))]
}

/** The houses of an activity that canvassers ask for, in the order that they ask for. */
export const findHouses = <House extends SoughtHouse>(houses: House[], asked: HouseSearch): House[] =>
  inOrder(
    houses.filter((house) => matches(house, asked)),
    asked.orderColumn,
  )
