import type { VoterHouse } from '@/common/api/pollElectors'
import { castOfflineVote, listElectorTickets, type OfflineVote, type VoteCodeRecord } from '@/common/api/pollTickets'
import { changeHouses } from '@/features/canvass/changedHouses'
import { countsInstead, hasVoted } from '@/features/canvass/countsInstead'
import { handInAtTheDoor } from '@/features/canvass/handInAtTheDoor'

const handIn = handInAtTheDoor<OfflineVote, VoteCodeRecord>({
  key: 'doorVotesWithoutAnswer',
  list: listElectorTickets,
  underWay: '该选民的选票正在提交，请稍候',
})

/**
 * Sends a vote once, also where an answer gets lost, and gives the vote code that it has got. `house` is as it was when its
 * ballot was opened: whether that one counts is asked only if the house has voted since.
 */
export function castDoorVote(vote: OfflineVote, { electorCode = '', custCode, joinCode = '', joinStatus }: Partial<VoterHouse>): Promise<string> {
  return changeHouses([custCode], async () => {
    const ticket = await handIn(vote, {
      code: electorCode,
      held: joinCode.split('、'),
      async renew(sent, { tickets, isSecond }) {
        const mustAsk = isSecond || (!hasVoted(joinStatus) && tickets.some(({ status }) => status >= 3))
        return mustAsk ? { ...sent, basisFlag: await countsInstead() } : sent
      },
      call: castOfflineVote,
    })
    return ticket?.joinCode ?? ''
  })
}
