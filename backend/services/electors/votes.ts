/*
 * Enters votes that staff take at the door or through another channel. Both handlers bring the
 * request into one shape and pass it to takeVote, which does the actual work.
 */
import type { CustomVote, OfflineVote } from '@/common/api/pollTickets'
import { electorByCode, electorOfHouse } from '../../records/electors/electors'
import { takeVote } from '../../records/electors/staffVotes'
import { typedCode } from '../../records/electors/votes'
import { meetingByCode } from '../../records/meetings/activities'
import { isRunning } from '../../records/meetings/meeting'
import { fail, service, type Call } from '../../service'
import { now } from '../../time'

export default service({
  'POST /poll/vote/exec/offline': ({ body, user }: Call<OfflineVote>) => {
    const meeting = meetingByCode(body.subjectCode)
    // A meeting that is not running has either not begun or ended, so one comparison with the
    // start picks the right message.
    if (!isRunning(meeting)) fail(now() < meeting.startDate ? '活动未开始，不能投票' : '活动已结束，不能投票')
    // The door handler ignores any code in the request and returns the one takeVote gives.
    const vote = {
      status: 3,
      voteType: 2 as const,
      joinCode: '',
      useThisVote: body.basisFlag,
      ballot: body.voteResults,
      signImage: body.content?.signImage,
    }
    return { joinCode: takeVote(electorOfHouse(meeting.code, body.custCode), user, vote, body.smsAdvice) }
  },

  'POST /poll/vote/exec/custom': ({ body, user }: Call<CustomVote>) => {
    const { electorCode, voteType, basisFlag: useThisVote, voteResults: ballot, voiceUrl } = body
    // Here staff choose the channel and may type a join code, which typedCode normalises first.
    const vote = { status: 3, voteType, joinCode: typedCode(body.joinCode), useThisVote, ballot, voiceUrl }
    takeVote(electorByCode(electorCode), user, vote, body.smsAdvice)
  },
})
