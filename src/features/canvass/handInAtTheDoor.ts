import type { VoteChannel } from '@/common/api/pollBallot'
import { createSendOnce, gotNoAnswer } from '@/mixins/sendOnce'
import { getStorage, setStorage } from '@/runtime'

/** A ballot or an answer that the server has taken, with its code. */
interface Ticket {
  joinCode?: string
  status?: number
  voteType?: VoteChannel
}

interface FilledForm {
  /** The household, by which the server lists its tickets. */
  code: string
  /** Codes that it had when the form was opened: any other one at the door is the ticket of this form. */
  held: string[]
  /** Where a household may correct itself by answering again: what it said. Only the same is taken for sent before. */
  said?: string
}

const filled = 3
const atTheDoor = 2

const ticketsFromTheDoor = <Known extends Ticket>(tickets: Known[] | null) => (tickets ?? []).filter(({ status, voteType }) => Number(status) === filled && Number(voteType) === atTheDoor)
/** Of the tickets of a household, the codes of those that were filled in at its door. */
export const codesFromTheDoor = (tickets: Ticket[] | null) => ticketsFromTheDoor(tickets).map(({ joinCode = '' }) => joinCode)

/** Gives what hands in a form that was filled in at a door: once, also where an answer gets lost. Then the household's tickets tell its code. */
export function handInAtTheDoor<Known extends Ticket>({ key, list, underWay: tooEarly }: {
  /** Stores who was sent a form without an answer, since the app may be closed before it is sent again. */
  key: string
  list: (code: string) => Promise<{ data: Known[] | null }>
  /** Refuses a second form while the first one is on its way. */
  underWay: string
}) {
  const underWay = new Set<string>()
  /** By the codes of the households. */
  const unanswered = () => getStorage<Record<string, Required<Omit<FilledForm, 'code'>>>>(key) || {}
  const noteAnswered = (code: string) => setStorage(key, { ...unanswered(), [code]: undefined })

  async function send<Answer>(call: () => Promise<Answer>, { code, ...form }: Required<FilledForm>): Promise<Answer> {
    setStorage(key, { ...unanswered(), [code]: form })
    try {
      return await call()
    } catch (failure) {
      if (!gotNoAnswer(failure)) noteAnswered(code)
      throw failure
    }
  }

  return async <Taken>({ code, held, said = '' }: FilledForm, call: () => Promise<{ data: Taken }>): Promise<Taken | Known> => {
    if (underWay.has(code)) throw { msg: tooEarly }
    underWay.add(code)
    try {
      const last = unanswered()[code]
      // What the household has said before may have come through: that ticket isn't this form's.
      const others = [...held, ...(last?.held ?? []), ...(last && last.said !== said ? codesFromTheDoor((await list(code)).data) : [])]
      const ticket = await createSendOnce(last?.said === said ? [said] : [])(said, {
        call: async () => (await send(call, { code, held: others, said })).data,
        find: async () => ticketsFromTheDoor((await list(code)).data).find(({ joinCode = '' }) => !others.includes(joinCode)),
      })
      noteAnswered(code)
      return ticket
    } finally {
      underWay.delete(code)
    }
  }
}
