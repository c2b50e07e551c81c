import { listElectorVisitRecords, type VoterHouse } from '@/common/api/pollElectors'
import { castOfflineVote, listElectorTickets, type OfflineVote, type VoteCodeRecord } from '@/common/api/pollTickets'
import { changeHouses } from '@/features/canvass/changedHouses'
import { countsInstead } from '@/features/canvass/countsInstead'
import { handInAtTheDoor } from '@/features/canvass/handInAtTheDoor'
import { hasVotedSince } from './hasVotedSince'

const handIn = handInAtTheDoor<OfflineVote, VoteCodeRecord>({
  key: 'doorVotesWithoutAnswer',
  list: listElectorTickets,
  listVisits: (electorCode) => listElectorVisitRecords({ electorCode }),
  underWay: '该选民的选票正在提交，请稍候',
})

/**
 * Sends a vote exactly once, even if a response gets lost. Returns the join code; empty if the server sends none. `house` is the
 * record from the time the ballot was opened. If the house has voted since, for instance by an earlier attempt, the user is asked
 * which vote counts.
 */
export function castDoorVote(vote: OfflineVote, house: Partial<VoterHouse>): Promise<string> {
  const { electorCode: code = '', custCode, joinCode = '' } = house
  return changeHouses([custCode], async () => {
    const ticket = await handIn(vote, {
      code,
      held: String(joinCode).split('、'),
      renew: async (sent, tickets) => (hasVotedSince(house, tickets) ? { ...sent, basisFlag: await countsInstead() } : sent),
      call: castOfflineVote,
    })
    return ticket?.joinCode ?? ''
  })
}
