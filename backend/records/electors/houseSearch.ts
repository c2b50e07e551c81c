import type { VisitHouseQuery, VisitHouseSearch } from '@/common/api/pollElectors'
import { allPhones, ownerNames, type Household } from '../communities/households'
import { isLetOut } from './voters'

/** A house with the data by which canvassers search for it. */
export interface SoughtHouse {
  household: Household
  rightsStatus: number
  joinStatus: number
  /** All join codes of the house in one text. */
  joinCodes: string
  /** Visits, the earliest first. */
  visits: { visitType?: unknown; result: number; visitDate: string }[]
}

type HouseSearch = Partial<Omit<VisitHouseQuery, keyof VisitHouseSearch>> & { search?: string }

const atTheDoor = 3
const byPhone = 1

/** Filters by `visitAction`: 1 never visited, 2 not visited at the door, 3 never called, otherwise visited at the door and called. */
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

/** Returns the tag codes of a house, or "-1" for a house without tags. */
const tagCodesOf = ({ tags }: Household) => (tags.length ? tags.map(({ tagCode }) => tagCode) : ['-1'])

/**
 * Puts houses into an order: 1 as given, 2 reversed, 3 the least recently visited first, 4 the most recently visited first. With 3 and
 * 4, houses that were never visited come last.
 */
function inOrder<House extends SoughtHouse>(houses: House[], order = 1): House[] {
  if (order < 3) return order === 2 ? houses.reverse() : houses
  const latest = ({ visits }: House) => visits.at(-1)?.visitDate
  const visited = houses.filter(latest).sort((one, other) => latest(one)!.localeCompare(latest(other)!))
  return [...(order === 4 ? visited.reverse() : visited), ...houses.filter((house) => !latest(house))]
}

/** Returns the houses of an activity that match a canvasser's search, in the requested order. */
export const findHouses = <House extends SoughtHouse>(houses: House[], asked: HouseSearch): House[] =>
  inOrder(
    houses.filter((house) => matches(house, asked)),
    asked.orderColumn,
  )
