import type { VoterHouse } from '@/common/api/pollElectors'
import { castOfflineVote, listElectorTickets, type OfflineVote } from '@/common/api/pollTickets'
import { handInAtTheDoor } from '@/features/canvass/handInAtTheDoor'

const handIn = handInAtTheDoor({ key: 'offlineVotesWithoutAnswer', list: listElectorTickets, underWay: '该选民的选票正在提交，请稍候' })

/** Sends a vote once, also where an answer gets lost, and gives the vote code that it has got. */
export async function castDoorVote(vote: OfflineVote, { electorCode = '', joinCode = '' }: Partial<VoterHouse>): Promise<string> {
  const ticket = await handIn({ code: electorCode, held: joinCode.split('、') }, () => castOfflineVote(vote))
  return ticket?.joinCode ?? ''
}
