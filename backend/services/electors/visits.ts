/*
 * Records visits to electors and lists them with readable texts. A saved door visit may do up to
 * three things in order: hand out a ballot, add the visit, and make an appointment. Recordings are
 * attached to a visit afterwards, by its code.
 */
import type { DoorVisit, VisitRecord, VisitRemarkTag } from '@/common/api/pollElectors'
import { outcomeTexts } from '@/features/canvass/visitOutcomes'
import { addAppointment } from '../../records/appointments/appointments'
import { householdByHouse } from '../../records/communities/households'
import { doorRules } from '../../records/electors/doorRules'
import { electorOfHouse } from '../../records/electors/electors'
import { remarkTagsOf } from '../../records/electors/remarkTags'
import { addVisit, channelOfType, channels, visits, visitTypes, type Visit } from '../../records/electors/visits'
import { handOut, typedCode } from '../../records/electors/votes'
import { fail, service, type Call } from '../../service'

/**
 * A channel stored with the visit wins over the usual one of its type. The result leaves as text
 * only, and the remark tags are left out.
 */
function recordOf({ result, remarkTags, ...visit }: Visit): VisitRecord {
  const channel = visit.channel ?? channelOfType[visit.visitType]
  return {
    ...visit,
    channel,
    channelTxt: channels[channel],
    visitTypeText: visitTypes[visit.visitType],
    visitResultText: outcomeTexts[result],
  }
}

/**
 * With an electorCode, the subject and operator are ignored; without one, both of them must match.
 */
interface AskedVisits {
  electorCode?: string
  subjectCode?: string
  opCode?: string
  visitTypes: number[]
}

/**
 * These two results involve a ballot and go through handOut; other results leave just the visit.
 */
const tookBallot = 101
const tookAndVoted = 100

export default service({
  'POST /poll/elector/visit/record': ({ body }: Call<AskedVisits>): VisitRecord[] | null => {
    const { electorCode, subjectCode, opCode } = body
    const found = visits
      .filter((visit) => (electorCode ? visit.electorCode === electorCode : visit.subjectCode === subjectCode && visit.opCode === opCode))
      .filter(({ visitType }) => body.visitTypes.includes(visitType))
      .map(recordOf)
      .reverse()
    // An elector without matching visits gets null, not an empty list. Otherwise the reversed
    // order puts the visit added last at the top.
    return found.length ? found : null
  },

  'POST /poll/visit/voice/url/add': ({ body }) => {
    // Changes the stored visit itself, so later lists carry the recording.
    const visit = visits.find(({ code }) => code === body.code) ?? fail('拜访记录不存在')
    visit.voiceUrl = body.voiceUrl
  },

  'GET /poll/elector/house/tag/list': ({ query }): VisitRemarkTag[] => remarkTagsOf(householdByHouse(query.code)),

  'GET /order/content/config/advanced/offline/byactivitycode/get': ({ query }) => ({
    checkJoinCode: doorRules.some(({ activityCode, checkJoinCode }) => activityCode === query.activityCode && checkJoinCode),
  }),

  'POST /poll/visit/goHouse/save': ({ body, user }: Call<DoorVisit>) => {
    const { subjectCode, visitCustCode, visitResult: result, basisFlag, visitRemark: remark, tagList, visitImage } = body
    const elector = electorOfHouse(subjectCode, visitCustCode)
    const joinCode = typedCode(body.joinCode)
    // Must come before addVisit: when the code belongs to another house the request is refused
    // here and no visit is recorded. The third argument is false for 101, ballot taken, and true
    // for 100, taken and voted.
    if (result === tookBallot || result === tookAndVoted) handOut(elector, joinCode, result === tookAndVoted, basisFlag)
    addVisit(elector, user, { visitType: 3, result, joinCode, remark, remarkTags: tagList.map(({ code }) => code), visitImage })
    if (body.appointFlag) {
      // The defaults fill in what the visitor left out, with type 2 for the appointment.
      const { appointDate = '', appointType: type = 2, appointContent: content = '' } = body
      addAppointment({ activityCode: subjectCode, electorCode: elector.code, type, appointDate, content }, '上门拜访', user.name)
    }
  },
})
