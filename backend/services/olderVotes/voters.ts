/*
 * Shows and corrects the ballots of voters in older votes, and releases vote codes. Voters hold
 * their ballots themselves, so a code is looked up by going through the voters of one vote. When
 * codes are released, a code may also stand on a ticket of an elector, which is kept in a separate
 * list and tried first.
 */
import type { VoteCodeRelease, VoterBallot, VoterOfCode } from '@/common/api/vote'
import { remove } from '../../collection'
import { ballotsOf } from '../../records/calls/voterBallots'
import { electors } from '../../records/electors/electors'
import { tickets } from '../../records/electors/tickets'
import { changeTickets } from '../../records/electors/votes'
import { meetingById } from '../../records/meetings/activities'
import { choice, olderVoters, voterStates } from '../../records/olderVotes/voters'
import { type Call, fail, service } from '../../service'

/**
 * Ids may arrive as text, so they are converted before the comparison.
 */
const voterById = (id: unknown) => olderVoters.find(({ voterId }) => voterId === Number(id)) ?? fail('选民不存在')

/**
 * Returns the voter along with the ballot, as callers need one or both. Only voters of the given
 * vote are searched, and a code that none of them holds fails.
 */
function ballotByCode(subjectInsId: unknown, code: unknown) {
  for (const voter of olderVoters.filter((one) => one.subjectInsId === Number(subjectInsId))) {
    const ballot = voter.ballots.find(({ voteCode }) => voteCode === code)
    if (ballot) return { voter, ballot }
  }
  return fail(`投票码${code}未绑定选民`)
}

export default service({
  'GET /vote/party/getVoterVoteResult.do': ({ query }): VoterBallot[] => ballotsOf(query.voterId),

  'POST /vote/party/clearVoterVote.do': ({ body }) => {
    const voter = voterById(body.voterId)
    voter.ballots = []
    voter.voterStatus = voterStates[1]
  },

  'POST /vote/party/delVoterChoices.do': ({ body }) => {
    const { ballot } = ballotByCode(body.subjectInsId, body.voteCode)
    // Keeps the answers and the ids of their choices but builds each choice anew. Missing lists
    // are passed over.
    for (const answer of ballot.dataList ?? []) answer.voterChoiceList = answer.voterChoiceList?.map(({ choiceId }) => choice(choiceId, 5))
  },

  'GET /votes/party/checkVoteCodeAndGetSelf.do': ({ query }): VoterOfCode => {
    const { voter, ballot } = ballotByCode(query.subjectInsId, query.voteCode)
    const { voterName, totalHouseName, voterStatus, lastVisitCode, lastVisitTime } = voter
    const { title } = meetingById(voter.subjectInsId)
    return { voteCode: ballot.voteCode, voterName, totalHouseName, voterStatus, lastVisitCode, lastVisitTime, subTitle: title }
  },

  'POST /votes/party/handleErrData.do': ({ body }: Call<VoteCodeRelease>) => {
    const { code: subjectCode } = meetingById(body.subjectInsId)
    // The codes come as a JSON array inside a string.
    for (const code of JSON.parse(body.voteCodeLst) as string[]) {
      // Tickets refer to the vote by its code, ballots by its id, which is why the meeting is
      // looked up first.
      const ticket = tickets.find((other) => other.subjectCode === subjectCode && other.joinCode === code)
      if (ticket) {
        // The removal is handed over as a function, so that changeTickets runs it for this
        // elector. Each ticket needs an existing elector.
        changeTickets(
          electors.find((elector) => elector.code === ticket.electorCode)!,
          () => remove(tickets, (other) => other === ticket),
        )
        continue
      }
      const { voter } = ballotByCode(body.subjectInsId, code)
      remove(voter.ballots, ({ voteCode }) => voteCode === code)
      // An unknown status number leaves the voter's status as it was.
      voter.voterStatus = voterStates[body.voterStatus] ?? voter.voterStatus
    }
  },
})
