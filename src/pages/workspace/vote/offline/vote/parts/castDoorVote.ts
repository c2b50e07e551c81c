import type { VoterHouse } from '@/common/api/pollElectors'
import { castOfflineVote, listElectorTickets, type OfflineVote, type VoteCodeRecord } from '@/common/api/pollTickets'
import { createSendOnce, gotNoAnswer } from '@/mixins/sendOnce'
import { getStorage, setStorage } from '@/runtime'

const voted = 3
const atTheDoor = 2

const underWay = new Set<string>()

/** Voters whose vote was sent without an answer. Stored, since the app may be closed before it is sent again. */
const key = 'offlineVotesWithoutAnswer'
const unanswered = () => getStorage<string[]>(key) || []
const noteSent = (electorCode: string) => setStorage(key, [...unanswered(), electorCode])
const noteAnswered = (electorCode: string) => setStorage(key, unanswered().filter((code) => code !== electorCode))

async function send(vote: OfflineVote, electorCode: string) {
  noteSent(electorCode)
  try {
    return await castOfflineVote(vote)
  } catch (failure) {
    if (!gotNoAnswer(failure)) noteAnswered(electorCode)
    throw failure
  }
}

/** The ticket of a vote at the door that the house didn't hold when the visit began. */
async function findNewTicket({ electorCode = '', joinCode = '' }: Partial<VoterHouse>): Promise<VoteCodeRecord | undefined> {
  const held = joinCode.split('、')
  const { data: tickets } = await listElectorTickets(electorCode)
  return tickets?.find((ticket) => ticket.status === voted && ticket.voteType === atTheDoor && !held.includes(ticket.joinCode))
}

/** Sends a vote once, also where an answer gets lost, and gives the vote code that it has got. */
export async function castDoorVote(vote: OfflineVote, house: Partial<VoterHouse>): Promise<string> {
  const { electorCode = '' } = house
  if (underWay.has(electorCode)) throw { msg: '该选民的选票正在提交，请稍候' }
  underWay.add(electorCode)
  try {
    let ticket: VoteCodeRecord | undefined
    const isThere = async () => Boolean((ticket = await findNewTicket(house)))
    const sendOnce = createSendOnce(unanswered().includes(electorCode))
    const reply = await sendOnce(() => send(vote, electorCode), isThere)
    noteAnswered(electorCode)
    return (reply ? reply.data : ticket)?.joinCode ?? ''
  } finally {
    underWay.delete(electorCode)
  }
}
