/*
 * Pairs each survey with the households that `takesPart` accepts for it, and finds the resulting
 * records again by code, by house or by survey. The records are derived from `surveys` and
 * `households`, so who is asked depends on those two lists. A lookup of a single record fails when
 * nothing matches, while the list for a survey is then simply empty.
 */
import { collection } from '../../collection'
import { fail } from '../../service'
import { households, type Household } from '../communities/households'
import { rightsOf } from '../electors/electors'
import { takesPart } from '../meetings/meeting'
import { surveys } from './surveys'

/** A household that a survey asks. */
export interface Participant {
  code: string
  surveyCode: string
  household: Household
  /** 1 in order, 2 restricted, 3 deleted. The area only counts if the rights are in order. */
  rightStatus: 1 | 2 | 3
}

/**
 * The code must end in `-` and the customer code, because `tickedTagsOf` finds the visits to a
 * household by that ending.
 */
export const participants = collection<Participant>(() =>
  surveys.flatMap((survey) =>
    households
      .filter((household) => takesPart(household, survey))
      .map((household) => ({
        code: `${survey.code}-${household.custCode}`,
        surveyCode: survey.code,
        household,
        rightStatus: survey.code === 'WJ2001' ? rightsOf(household) : 1,
      })),
  ),
)

export const participantByCode = (code: unknown) => participants.find((participant) => participant.code === code) ?? fail('参与者不存在')
export const participantOfHouse = (survey: { code: string }, custCode: unknown) =>
  participantsOf(survey).find(({ household }) => household.custCode === custCode) ?? fail('该房屋不在本次问卷的参与者范围内')
export const participantsOf = ({ code }: { code: string }) => participants.filter(({ surveyCode }) => surveyCode === code)
export const areaOf = ({ household, rightStatus }: Participant) => (rightStatus === 1 ? household.buildArea : 0)
