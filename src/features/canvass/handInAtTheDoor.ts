import type { VoteChannel } from '@/common/api/pollBallot'
import type { VisitRecord } from '@/common/api/pollElectors'
import { mayBeOwn } from '@/common/utils/auth'
import { alike, same } from '@/common/utils/copy'
import { outcomeOf } from '@/common/utils/requestFailures'
import { samePerson } from '@/common/utils/session'
import { cannotTell, createSendOnce } from '@/mixins/saving/attempts'
import { createLook, events, getStorage, lookAt, onEvent, setStorage } from '@/runtime'

/** Ballot or survey of a household, as the server lists it. */
interface Ticket {
  joinCode?: string
  status?: number
  /** May be missing for a ticket from the door. */
  voteType?: VoteChannel
}

const handedIn = 'handedInAtTheDoor'
/**
 * Calls `hear` for each ballot and each survey that the server accepts at a door. `code` is the household's code within its activity.
 */
export const onHandedIn = (hear: (accepted: { code: string; joinCode: string }) => void) => onEvent(handedIn, hear)

/** Response to a form that was handed in. Some servers send nothing but success. */
type Accepted = Pick<Ticket, 'joinCode'> | null

interface SignedForm {
  content: { signImage: string }
}

/** Form that was sent without a response. */
interface Try<Form> {
  form: Form
  /**
   * Codes of the tickets from the door that the household had before this form was sent; undefined if the tickets couldn't be loaded.
   * Any other ticket from the door belongs to this form.
   */
  held?: string[]
}

interface Handing<Form, Taken, Known> {
  /** Code of the household, by which the server lists the tickets. */
  code: string
  /** Codes of the tickets that the household had when the form was opened. */
  held: string[]
  /**
   * Runs right before the form is sent, with the household's present tickets, as far as they have loaded. Returns the form to send
   * instead.
   */
  renew?: (form: Form, tickets: Known[]) => Promise<Form>
  call: (form: Form) => Promise<{ data: Taken }>
}

const filled = 3
const atTheDoor = 2

const ticketsFromTheDoor = <Known extends Ticket>(tickets: Known[] | null) =>
  (tickets ?? []).filter(({ status, voteType }) => Number(status) === filled && Number(voteType ?? atTheDoor) === atTheDoor)
/** Returns the codes of the household's tickets that were filled in at its door. */
export const codesFromTheDoor = (tickets: Ticket[] | null) => ticketsFromTheDoor(tickets).map(({ joinCode = '' }) => String(joinCode))

/** Visit to the household. The server notes a visit with each ticket, under the code of the ticket. */
type Visit = Pick<VisitRecord, 'joinCode' | 'opName'>

/**
 * Returns whether the user may have handed in the ticket. False only if there are visits with the ticket's code, and all of them were
 * made by colleagues.
 */
function mayBeOwnTicket({ joinCode }: Ticket, visits: Visit[]): boolean {
  const itsVisits = visits.filter((visit) => visit.joinCode && alike(visit.joinCode, joinCode))
  return !itsVisits.length || itsVisits.some(mayBeOwn)
}

/**
 * Returns the form to send. If its page was opened again, the form has lost its signature: an earlier attempt that is otherwise equal
 * is then sent instead.
 */
const withSignatureOf = <Form extends SignedForm>(earlier: Form[], form: Form) =>
  (!form.content.signImage && earlier.find((other) => same({ ...other, content: form.content }, form))) || form

/**
 * Returns a function that hands in a form from a door, and sends the form only once: after a lost response, the function looks for the
 * form among the household's tickets. A form that the user has corrected since is sent, too. If the user returns to the first answers
 * after a correction has arrived, the first answers are sent again, since the latest form counts.
 */
export function handInAtTheDoor<Form extends SignedForm, Known extends Ticket>({
  key,
  list,
  listVisits,
  underWay: tooEarly,
}: {
  /** Storage key of the forms without a response: the app may be closed before the user sends them again. */
  key: string
  list: (code: string) => Promise<{ data: Known[] | null }>
  listVisits: (code: string) => Promise<{ data: Visit[] | null }>
  /** Message for the user who sends a second form while the first one is still being sent. */
  underWay: string
}) {
  const underWay = new Set<string>()
  const unanswered = () => getStorage<Record<string, Try<Form>[] | undefined>>(key) || {}

  async function hand<Taken extends Accepted>(
    filledIn: Form,
    { code, held, renew, call }: Handing<Form, Taken, Known>,
  ): Promise<Taken | Known> {
    const isSamePerson = samePerson()
    /** Attempts without a response, the latest first. */
    const earlier = unanswered()[code] ?? []
    const note = (tries?: Try<Form>[]) => isSamePerson() && setStorage(key, { ...unanswered(), [code]: tries })
    /** The household's tickets, as last loaded. */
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
        // Tickets that the household had before this form was sent come from other forms, even if the answers are the same.
        const heldThen = unanswered()[code]?.find((one) => same(one.form, form))?.held
        const before = [...held, ...(heldThen ?? [])]
        const found = ticketsFromTheDoor(await look()).filter(({ joinCode = '' }) => !before.includes(String(joinCode)))
        if (!found.length) return undefined
        if (!heldThen) throw cannotTell
        const visits = (await listVisits(code)).data ?? []
        const own = found.find((ticket) => mayBeOwnTicket(ticket, visits))
        if (!own) throw cannotTell
        return own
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
