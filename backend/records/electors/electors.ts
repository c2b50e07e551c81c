import { collection } from '../../collection'
import { fail } from '../../service'
import { households, type Household } from '../communities/households'
import { meetings } from '../meetings/activities'
import { takesPart } from '../meetings/meeting'

/** A household that takes part in an owners' meeting. */
export interface Elector {
  code: string
  subjectCode: string
  household: Household
  /** Area for which the vote counts: the area of the house, or the area on the last day of a meeting that has ended. */
  area: number
  /** 1 may vote, 2 restricted, 3 deleted. */
  rightsStatus: 1 | 2 | 3
}

/** Houses of the canvassed community whose rights don't count, by name. */
const limitedRights: Record<string, Elector['rightsStatus']> = { '1幢1单元302室': 2, '1幢2单元101室': 3 }
export const rightsOf = ({ houseName }: Household) => limitedRights[houseName] ?? 1

/** Electors of all meetings. The electors of one meeting are in the order of `households`. */
export const electors = collection<Elector>(() =>
  meetings.flatMap((meeting) =>
    households
      .filter((household) => takesPart(household, meeting))
      .map((household) => ({
        code: `${meeting.code}-${household.custCode}`,
        subjectCode: meeting.code,
        household,
        area: household.buildArea,
        rightsStatus: meeting.code === 'VS1201' ? rightsOf(household) : 1,
      })),
  ),
)

export const electorByCode = (code: unknown) => electors.find((elector) => elector.code === code) ?? fail('选民不存在')

export const electorOfHouse = (subjectCode: unknown, custCode: unknown) =>
  electors.find((elector) => elector.subjectCode === subjectCode && elector.household.custCode === custCode) ??
  fail('该房屋不在本次活动的选民范围内')
