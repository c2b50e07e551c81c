/*
 * Records what happens when canvassers visit a household: a code left or collected, remark tags,
 * and changes of owner data. Each of these ends in a survey visit of the door type, which is what
 * the visit list and the ticked tags are built on. A new visit needs a running survey, while a
 * change of owners just needs one that exists.
 */
import type { ParticipantOwner, RemarkTagOfHouse, SurveyDoorVisit, SurveyOwnerChange } from '@/common/api/wjParticipants'
import { householdByHouse } from '../../records/communities/households'
import { askAtTheDoor, ownerData } from '../../records/communities/ownersAtTheDoor'
import { typedCode } from '../../records/electors/votes'
import { participantByCode, participantOfHouse, participantsOf } from '../../records/surveys/participants'
import { runningSurvey, surveyByCode } from '../../records/surveys/surveys'
import { addSurveyVisit, tickedTagsOf } from '../../records/surveys/surveyVisits'
import { handOutCode } from '../../records/surveys/takeAnswer'
import { fail, service, type Call } from '../../service'

const atTheDoor = 3
/**
 * These two results are the ones that come with a participation code; the add route treats them
 * apart from all others.
 */
const tookCode = 101
const tookAndAnswered = 100
const ownerChanged = 910

export default service({
  'GET /wj/participant/house/tag/list': ({ query }): RemarkTagOfHouse[] => tickedTagsOf(householdByHouse(query.houseCode)),

  'POST /wj/survey/offline/visit/add': ({ body, user }: Call<SurveyDoorVisit>) => {
    const { visitResult, visitRemark: remark, visitImage, tagList } = body
    const survey = runningSurvey(body.surveyCode)
    const participant = participantOfHouse(survey, body.custCode)
    // Brings the typed code into its stored form, so that z70012 and Z70012 are the same code.
    const joinCode = typedCode(body.joinCode)
    if (visitResult === tookCode || visitResult === tookAndAnswered) {
      // Runs before the visit is stored, so a code that is refused leaves no visit. A blank code
      // fails while the arguments are worked out, before handOutCode starts. The last argument
      // tells whether the code came back with answers.
      handOutCode(survey, participant.code, joinCode || fail('请输入参与码'), visitResult === tookAndAnswered)
    }
    const remarkTags = tagList.map(({ code }) => code)
    addSurveyVisit(participant, user, { visitType: atTheDoor, visitResult, joinCode, remark, visitImage, remarkTags })
  },

  'POST /wj/participant/customer/get': ({ body }: Call<{ participantCode: string }>): ParticipantOwner => {
    const { household, surveyCode } = participantByCode(body.participantCode)
    // Asks whether another house takes part in the same survey as this participant, by looking for
    // its custCode among the survey's participants.
    const takesPart = (custCode: string) => participantsOf({ code: surveyCode }).some((other) => other.household.custCode === custCode)
    return { houseName: household.houseName, ...ownerData(household, takesPart) }
  },

  'POST /wj/participant/modify': ({ body, user }: Call<SurveyOwnerChange>) => {
    const survey = surveyByCode(body.surveyCode)
    // The function passed in adds a visit for each house that askAtTheDoor calls it with. The
    // participant is looked up inside it, because the custCode is known just at that point.
    askAtTheDoor(body, user, (custCode, content) =>
      addSurveyVisit(participantOfHouse(survey, custCode), user, {
        visitType: atTheDoor,
        visitResult: ownerChanged,
        remark: body.reason,
        content,
      }),
    )
  },
})
