import type { VoteChannel } from '@/common/api/pollBallot'
import { outcomeOf } from '@/common/utils/requestFailures'
import { samePerson } from '@/common/utils/session'
import { same } from '@/mixins/saving/copy'
import { cannotTell, createSendOnce } from '@/mixins/saving/attempts'
import { createLook, events, getStorage, lookAt, onEvent, setStorage } from '@/runtime'

/** A ballot or an answer that the server has taken, with its code. */
interface Ticket {
  joinCode?: string
  status?: number
  voteType?: VoteChannel
}

const handedIn = 'handedInAtTheDoor'
/** Hears of each ballot and each survey that the server accepts at a door. `code` names the household within its activity. */
export const onHandedIn = (hear: (accepted: { code: string; joinCode: string }) => void) => onEvent(handedIn, hear)

/** Some servers answer with nothing but success. */
type Accepted = Pick<Ticket, 'joinCode'> | null

interface SignedForm {
  content: { signImage: string }
}

/** A form that was sent without an answer. */
interface Try<Form> {
  form: Form
  /** The codes that its household had by then, as far as the server told: any other one at the door is the ticket of this form. */
  held?: string[]
}

interface Handing<Form, Taken, Known> {
  /** The household, by which the server lists its tickets. */
  code: string
  /** The codes that it had when the form was opened. */
  held: string[]
  /** Runs right before the form is sent, with the tickets that the household has now, as far as they can be had. Gives what is sent in its place. */
  renew?: (form: Form, tickets: Known[]) => Promise<Form>
  call: (form: Form) => Promise<{ data: Taken }>
}

const filled = 3
const atTheDoor = 2

const ticketsFromTheDoor = <Known extends Ticket>(tickets: Known[] | null) =>
  (tickets ?? []).filter(({ status, voteType }) => Number(status) === filled && Number(voteType) === atTheDoor)
/** Of the tickets of a household, the codes of those that were filled in at its door. */
export const codesFromTheDoor = (tickets: Ticket[] | null) => ticketsFromTheDoor(tickets).map(({ joinCode = '' }) => String(joinCode))

/** A page that is opened anew has lost the signature that went along the first time. */
const withSignatureOf = <Form extends SignedForm>(earlier: Form[], form: Form) =>
  (!form.content.signImage && earlier.find((other) => same({ ...other, content: form.content }, form))) || form

/**
 * Gives what hands in a form that was filled in at a door: once, also where an answer gets lost. Then the household's tickets
 * tell its code. One that was corrected since goes out as well, and so does the first one where a correction has arrived: the
 * latest counts.
 */
export function handInAtTheDoor<Form extends SignedForm, Known extends Ticket>({
  key,
  list,
  underWay: tooEarly,
}: {
  /** Stores what was sent without an answer, since the app may be closed before it is sent again. */
  key: string
  list: (code: string) => Promise<{ data: Known[] | null }>
  /** Refuses a second form while the first one is on its way. */
  underWay: string
}) {
  const underWay = new Set<string>()
  const unanswered = () => getStorage<Record<string, Try<Form>[] | undefined>>(key) || {}

  async function hand<Taken extends Accepted>(
    filledIn: Form,
    { code, held, renew, call }: Handing<Form, Taken, Known>,
  ): Promise<Taken | Known> {
    const isSamePerson = samePerson()
    /** The latest first. */
    const earlier = unanswered()[code] ?? []
    const note = (tries?: Try<Form>[]) => isSamePerson() && setStorage(key, { ...unanswered(), [code]: tries })
    /** As they were last seen. */
    let tickets: Known[] | undefined
    const look = async () => (tickets = (await list(code)).data ?? [])

    async function send(form: Form): Promise<Taken> {
      await lookAt(look, createLook({ needsAnswers: true }))
      const ready = renew ? await renew(form, tickets ?? []) : form
      note([{ form, held: tickets && codesFromTheDoor(tickets) }, ...earlier.filter((other) => !same(other.form, form))])
      try {
        return (await call(ready)).data
      } catch (failure) {
        if (outcomeOf(failure) !== 'unknown') note(earlier)
        throw failure
      }
    }

    const forms = earlier.map(({ form }) => form)
    const ticket = await createSendOnce(forms)(withSignatureOf(forms, filledIn), {
      call: send,
      latestCounts: true,
      async findOutcome(form) {
        // A ticket that the household had as this form was opened is none of its own: the same once more is another one.
        const heldThen = unanswered()[code]?.find((one) => same(one.form, form))?.held
        const before = [...held, ...(heldThen ?? [])]
        const found = ticketsFromTheDoor(await look()).find(({ joinCode = '' }) => !before.includes(String(joinCode)))
        if (found && !heldThen) throw cannotTell
        return found
      },
    })
    note()
    events.emit(handedIn, { code, joinCode: String(ticket?.joinCode ?? '') })
    return ticket
  }

  return async <Taken extends Accepted>(form: Form, handing: Handing<Form, Taken, Known>): Promise<Taken | Known> => {
    const { code } = handing
    if (underWay.has(code)) throw { msg: tooEarly }
    underWay.add(code)
    return hand(form, handing).finally(() => underWay.delete(code))
  }
}
