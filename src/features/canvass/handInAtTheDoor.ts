import type { VoteChannel } from '@/common/api/pollBallot'
import { createSendOnce, gotNoAnswer } from '@/mixins/sendOnce'
import { getStorage, setStorage } from '@/runtime'

/** A ballot or an answer that the server has taken, with its code. */
interface Ticket {
  joinCode?: string
  status?: number
  voteType?: VoteChannel
}

interface Household {
  /** By which the server lists its tickets. */
  code: string
  /** Codes that it had when the form was opened: any other one at the door is the ticket of this form. */
  held: string[]
}

const filled = 3
const atTheDoor = 2

/** The tickets of a household that were filled in at its door. */
export const ticketsFromTheDoor = <Known extends Ticket>(tickets: Known[] | null) => (tickets ?? []).filter(({ status, voteType }) => status === filled && voteType === atTheDoor)

/** Gives what hands in a form that was filled in at a door: once, also where an answer gets lost. Then the household's tickets tell its code. */
export function handInAtTheDoor<Known extends Ticket>({ key, list, underWay: tooEarly }: {
  /** Stores who was sent a form without an answer, since the app may be closed before it is sent again. */
  key: string
  list: (code: string) => Promise<{ data: Known[] | null }>
  /** Refuses a second form while the first one is on its way. */
  underWay: string
}) {
  const underWay = new Set<string>()
  const unanswered = () => getStorage<string[]>(key) || []
  const noteAnswered = (code: string) => setStorage(key, unanswered().filter((other) => other !== code))

  async function send<Answer>(call: () => Promise<Answer>, code: string): Promise<Answer> {
    setStorage(key, [...unanswered(), code])
    try {
      return await call()
    } catch (failure) {
      if (!gotNoAnswer(failure)) noteAnswered(code)
      throw failure
    }
  }

  return async <Taken>({ code, held }: Household, call: () => Promise<{ data: Taken }>): Promise<Taken | Known> => {
    if (underWay.has(code)) throw { msg: tooEarly }
    underWay.add(code)
    try {
      let ticket: Known | undefined
      const isThere = async () => {
        const { data } = await list(code)
        ticket = ticketsFromTheDoor(data).find(({ joinCode = '' }) => !held.includes(joinCode))
        return Boolean(ticket)
      }
      const reply = await createSendOnce(unanswered().includes(code))(() => send(call, code), isThere)
      noteAnswered(code)
      return reply ? reply.data : ticket!
    } finally {
      underWay.delete(code)
    }
  }
}
