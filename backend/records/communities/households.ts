import { randomUUID } from 'node:crypto'
import { collection } from '../../collection'
import { fail } from '../../service'
import { addresses } from './addresses'
import { demoHousehold } from './demoHouseholds'
import type { Occupancy, Resident } from './residents'

/** A house with the people who belong to it. */
export interface Household extends Occupancy {
  custCode: string
  communityId: number
  /** Address id of the house, and the ids from the community down to it. */
  houseId: number
  path: number[]
  houseName: string
}

export const households = collection<Household>(() =>
  addresses
    .filter(({ level }) => level === 5)
    .map((house, index) => ({
      custCode: `C${house.addrId}`,
      communityId: house.path[0],
      houseId: house.addrId,
      path: house.path,
      houseName: house.name,
      ...demoHousehold(house, index),
    })),
)

export const householdByCode = (code: unknown) => households.find(({ custCode }) => custCode === code) ?? fail('房屋不存在')
export const householdByHouse = (id: unknown) => households.find(({ houseId }) => houseId === Number(id)) ?? fail('房屋不存在')

export const ownersOf = ({ residents }: Household) => residents.filter(({ role }) => role === 1)

export const ownerNames = (household: Household) => joined(ownersOf(household).map(({ name }) => name))
export const ownerPhones = (household: Household) => joined(ownersOf(household).flatMap(numbersOf))
export const ownerCertCodes = (household: Household) => joined(ownersOf(household).map(({ certCode }) => certCode))
/** Returns every number by which the house can be reached. */
export const allPhones = (household: Household) => joined([...household.residents.flatMap(numbersOf), ...household.phoneNums])

const numbersOf = ({ phoneNums }: Resident) => phoneNums.map(({ phoneNum }) => phoneNum)
const joined = (texts: string[]) => [...new Set(texts)].filter(Boolean).join('/')

/** Returns the houses of the same community that share an owner with this house, including this house. */
export function housesOfOwner(household: Household): Household[] {
  const codes = new Set(ownersOf(household).map(({ code }) => code))
  const shared = (other: Household) => other === household || ownersOf(other).some(({ code }) => codes.has(code))
  return households.filter((other) => other.communityId === household.communityId && shared(other))
}

type PersonForm = Pick<Resident, 'name' | 'role'> & { headImage?: string; phoneNums: string[] }

/** Writes a person into each household: a new person, or new data of the person with this code. */
export function putResident(houses: Household[], form: PersonForm, code = newPersonCode()): void {
  for (const household of houses) {
    const known = household.residents.find((resident) => resident.code === code)
    const verified = new Set(known?.phoneNums.filter(({ auth }) => auth).map(({ phoneNum }) => phoneNum))
    const phoneNums = form.phoneNums.map((phoneNum) => ({ phoneNum, auth: verified.has(phoneNum) }))
    const person = { headImage: '', certCode: '', ...known, ...form, code, phoneNums }
    if (known) Object.assign(known, person)
    else household.residents.push(person)
    tieNumbers(household, form.phoneNums)
  }
}

/** Makes these people the owners of each household, reached under these numbers. */
export function setOwners(houses: Household[], names: string[], phoneNums: string[]): void {
  const everybody = houses.flatMap(({ residents }) => residents)
  const codes = names.map((name) => everybody.find((resident) => resident.name === name)?.code ?? newPersonCode())
  for (const household of houses) {
    const owners = names.map((name, index): Resident => {
      const known = household.residents.find((resident) => resident.name === name)
      const kept = known?.phoneNums.filter(({ phoneNum }) => phoneNums.includes(phoneNum)) ?? []
      return { headImage: '', certCode: '', ...known, code: known?.code ?? codes[index], name, role: 1, phoneNums: kept }
    })
    // A new number goes to the first owner without a number, or else to the first owner.
    const held = owners.flatMap(numbersOf)
    for (const phoneNum of phoneNums.filter((number) => !held.includes(number))) {
      const owner = owners.find((person) => person.phoneNums.length === 0) ?? owners[0]
      owner?.phoneNums.push({ phoneNum, auth: false })
    }
    household.residents = [...owners, ...household.residents.filter(({ name, role }) => role !== 1 && !names.includes(name))]
    tieNumbers(household, phoneNums)
  }
}

const newPersonCode = () => `P${randomUUID().slice(0, 8)}`

function tieNumbers(household: Household, phoneNums: string[]): void {
  household.phoneNums = household.phoneNums.filter((phoneNum) => !phoneNums.includes(phoneNum))
}
