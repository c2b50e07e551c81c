/*
 * Prepares a house's owner data for correction during a visit and turns the corrected data into
 * change requests. Names and numbers leave as lists, come back as lists, and are joined by "/" for
 * the request. The households themselves stay unchanged here; each request is also passed to the
 * caller's `note`.
 */
import type { HouseOwnerData, OwnerChangeRequest, OwnerDataChange } from '@/common/api/pollElectors'
import { fail } from '../../service'
import type { User } from '../account/users'
import { householdByCode, housesOfOwner, ownerNames, ownerPhones, type Household } from './households'
import { askForChange } from './ownerChanges'

/**
 * Undoes the "/" join of the household helpers; an empty text gives an empty list, not one empty
 * entry.
 */
const parts = (text: string) => text.split('/').filter(Boolean)

/** Returns the data that a canvasser can correct, with the owner's further houses that take part, too. */
export const ownerData = (household: Household, takesPart: (custCode: string) => boolean): HouseOwnerData => ({
  custCode: household.custCode,
  buildArea: household.buildArea,
  totalName: parts(ownerNames(household)),
  totalPhone: parts(ownerPhones(household)),
  ownerHouse: housesOfOwner(household)
    .filter((house) => house !== household && takesPart(house.custCode))
    .map((house) => ({
      custCode: house.custCode,
      houseAlias: house.houseName,
      buildArea: house.buildArea,
      totalName: ownerNames(house),
      totalPhone: ownerPhones(house),
    })),
})

/**
 * Overrides the defaults of `newOwnerChange`, which would otherwise enter the first owner as
 * applicant, including that owner's `certCode`.
 */
export const applicantAtTheDoor = ({ name, phone }: User) => ({
  applySource: '上门服务',
  applicantName: name,
  applyPhoneNum: phone,
  applyCertCode: '',
})

/** Requests the change for each house. `note` records the request as a visit to the house. */
export function askAtTheDoor(
  { custCode, custList, proofImg: attach, ...wished }: Omit<OwnerChangeRequest, 'subjectCode'>,
  user: User,
  note: (custCode: string, change: OwnerDataChange) => void,
): void {
  if (!wished.totalName.length || !wished.totalPhone.length) fail('请填写业主姓名和手机号码')
  const [totalName, totalPhone] = [wished.totalName.join('/'), wished.totalPhone.join('/')]
  // All houses get the same names and numbers, but each keeps its own area.
  for (const { custCode: code, buildArea } of [{ custCode, buildArea: wished.buildArea }, ...custList]) {
    const household = householdByCode(code)
    // An area that is empty, 0 or not a number falls back to the present one: "91.5" gives 91.5,
    // "" keeps 89.36.
    const wish = { totalName, totalPhone, buildArea: Number(buildArea) || household.buildArea }
    const change = askForChange(household, { ...wish, ...applicantAtTheDoor(user), attach })
    note(code, {
      originTotalHouse: household.houseName,
      totalHouse: household.houseName,
      originTotalName: change.oldTotalName,
      totalName,
      originTotalPhone: change.oldTotalPhone,
      totalPhone,
      originTotalArea: household.buildArea,
      totalArea: wish.buildArea,
    })
  }
}
