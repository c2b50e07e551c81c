import type { CustomVote, OfflineVote, VoteResults } from '@/common/api/pollTickets'
import { sendVoteCode } from '../../records/account/sms'
import type { User } from '../../records/account/users'
import { ownerPhones } from '../../records/communities/households'
import { electorByCode, electorOfHouse, type Elector } from '../../records/electors/electors'
import type { TicketPlan } from '../../records/electors/tickets'
import { addVisit } from '../../records/electors/visits'
import { castVote, typedCode } from '../../records/electors/votes'
import { meetingByCode } from '../../records/meetings/activities'
import { isRunning } from '../../records/meetings/meeting'
import { topicsOf } from '../../records/meetings/topics'
import { fail, service, type Call } from '../../service'
import { now } from '../../time'

function checkBallot({ subjectCode }: Elector, results: VoteResults | undefined): void {
  if (!results?.length) fail('表决内容为空，请重新填写表决票')
  const known = topicsOf(subjectCode).map(({ code }) => code)
  if (results.some(({ code }) => !known.includes(code))) fail('表决票与本次活动的议题不符')
}

/** A ballot taken from an elector by staff: at the door a visit, by phone a call. */
function takeVote(elector: Elector, user: User, vote: TicketPlan & { joinCode: string }, smsAdvice: boolean): string {
  checkBallot(elector, vote.ballot)
  const { joinCode, voteType, voiceUrl } = castVote(elector, vote)
  const [phone = ''] = ownerPhones(elector.household).split('/')
  if (voteType === 3) addVisit(elector, user, { visitType: 1, result: 316, joinCode, calledPhone: phone, voiceUrl })
  else addVisit(elector, user, { visitType: voteType === 2 ? 3 : 6, result: 100, joinCode })
  if (smsAdvice && phone) sendVoteCode(phone, joinCode)
  return joinCode
}

export default service({
  'POST /poll/vote/exec/offline': ({ body, user }: Call<OfflineVote>) => {
    const meeting = meetingByCode(body.subjectCode)
    if (!isRunning(meeting)) fail(now() < meeting.startDate ? '活动未开始，不能投票' : '活动已结束，不能投票')
    const vote = {
      ...{ status: 3, voteType: 2 as const, joinCode: '', useThisVote: body.basisFlag },
      ...{ ballot: body.voteResults, signImage: body.content?.signImage },
    }
    return { joinCode: takeVote(electorOfHouse(meeting.code, body.custCode), user, vote, body.smsAdvice) }
  },

  'POST /poll/vote/exec/custom': ({ body, user }: Call<CustomVote>) => {
    const { electorCode, voteType, basisFlag: useThisVote, voteResults: ballot, voiceUrl } = body
    const vote = { status: 3, voteType, joinCode: typedCode(body.joinCode), useThisVote, ballot, voiceUrl }
    takeVote(electorByCode(electorCode), user, vote, body.smsAdvice)
  },
})
