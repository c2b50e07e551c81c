/*
 * Serves the ballot that an operator fills in for a voter on the phone: the questions, a vote
 * code, the check of that code, the vote itself and the message with the code. The code ties these
 * steps together, since it is checked against tickets and older ballots and then stored with the
 * vote as `joinCode`. Voters found in `olderVoters` take a separate path when the vote arrives;
 * the others are resolved to a callee and one of the callee's houses.
 */
import type { PhoneVote, UserVoteInfo, VoteActivityData } from '@/common/api/phoneBallot'
import { sendVoteCode } from '../../records/account/sms'
import { calleeByCode, householdsOf } from '../../records/calls/callees'
import { ballotFrom, giveCode } from '../../records/calls/phoneBallots'
import { questionGroups } from '../../records/calls/phoneQuestions'
import { communityById } from '../../records/communities/communities'
import { takeVote } from '../../records/electors/staffVotes'
import { tickets } from '../../records/electors/tickets'
import { typedCode } from '../../records/electors/votes'
import { meetingByCode, meetingById } from '../../records/meetings/activities'
import { addOlderBallot, isOnOlderBallot, olderVoters } from '../../records/olderVotes/voters'
import { fail, service, type Call } from '../../service'

export default service({
  'GET /vote/base/getActivityData.do': ({ query, origin }): VoteActivityData => {
    const { code, title, communityId } = meetingById(query.subjectInsId)
    return { subjectTitle: title, communityName: communityById(communityId).name, kindLst: questionGroups(code, origin) }
  },

  // Returns a new vote code. The record of a phone call names the meeting by `subjectCode`, a ballot names it by `subjectInsId`.
  'GET /vote/base/getRandOffLineCode.do': ({ query: { subjectCode, subjectInsId } }) => ({
    voteCode: giveCode((subjectCode ? meetingByCode(subjectCode) : meetingById(subjectInsId)).code),
  }),

  'POST /ballot/dm/subject/vote/code/check': ({ body }) => {
    const { code } = meetingById(body.subjectInsId)
    // The code is normalised before it is compared, so a typed `k10316` finds the ticket of
    // `K10316`.
    const voteCode = typedCode(body.voteCode)
    const ticket = tickets.find(({ subjectCode, joinCode }) => subjectCode === code && joinCode === voteCode)
    // A code that is already on a ticket passes only while the ticket has status 2 and belongs to
    // one of this voter's houses. Without a ticket `own` is undefined, and the next line then
    // refuses the code only if an older ballot carries it.
    const own = ticket?.status === 2 && calleeByCode(body.voterId).houses.some(({ elector }) => elector.code === ticket.electorCode)
    if ((ticket && !own) || isOnOlderBallot(voteCode)) fail(`投票码${voteCode}已被使用`)
  },

  'POST /vote/party/userVoiceOffLineVote.do': ({ body, user }: Call<PhoneVote>) => {
    // The answers arrive as JSON text on this route, whereas the form with the result of a call
    // carries them as a list.
    const answers = JSON.parse(body.userVoteInfos) as UserVoteInfo[]
    const joinCode = typedCode(body.voteCode)
    const olderVoter = olderVoters.find(({ voterId }) => voterId === Number(body.voterId))
    // Returns before the callee is looked up. The older ballot takes the answers as they were
    // sent, without `ballotFrom`.
    if (olderVoter) return addOlderBallot(olderVoter, joinCode, body.voteChannel, answers)
    const callee = calleeByCode(body.voterId)
    // The position found here is used on `callee.houses`, so `householdsOf` must keep the order of
    // that list. A house that isn't the callee's gives -1, which `Math.max` turns into 0, the
    // first house.
    const place = householdsOf(callee).findIndex(({ houseId }) => houseId === Number(body.voterHouseId))
    const vote = { status: 3, voteType: body.voteChannel, joinCode, ballot: ballotFrom(answers), voiceUrl: body.voiceUrl }
    return { voteCode: takeVote(callee.houses[Math.max(place, 0)].elector, user, vote) }
  },

  'POST /ballot/voter/code/send': ({ body }) => {
    // `billId` may hold several numbers joined by a slash; each of them gets the same code.
    for (const phone of String(body.billId).split('/')) sendVoteCode(phone, body.voteCode)
  },
})
