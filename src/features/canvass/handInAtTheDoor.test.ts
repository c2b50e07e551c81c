// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { ask, clearStorage, setStorage } from '@/runtime'
import { codesFromTheDoor, handInAtTheDoor } from './handInAtTheDoor'

// Storage and events stay real; only the question to the user is replaced, and it is answered with
// a confirmation unless a test says otherwise.
vi.mock('@/runtime', async (load) => ({ ...(await load<object>()), ask: vi.fn(async () => 'confirm') }))

beforeEach(() => {
  // Unanswered forms and the user's name live in storage, and would otherwise carry over into the
  // next test.
  clearStorage()
  vi.mocked(ask).mockClear()
})

/**
 * A failure without an answer from the server leaves the outcome unknown, so the form stays noted
 * as unanswered.
 */
const lost = () => Promise.reject({ __isNetworkError: true })
/**
 * Status 3 and vote type 2 are what ticketsFromTheDoor looks for; other values would hide the
 * ticket from the look-up.
 */
const ticket = (joinCode: string) => ({ joinCode, status: 3, voteType: 2 as const })
const form = (said: string, signImage = '') => ({ said, content: { signImage } })

/**
 * Household that holds the ticket Q1. Each `handIn` begins anew, as if the app had been closed between two attempts. `visits`: the
 * visits that the server has noted.
 */
function household(visits: { joinCode?: string; opName?: string }[] | null = null) {
  const tickets = [ticket('Q1')]
  let isReachable = true
  const list = vi.fn(async () => (isReachable ? { data: [...tickets] } : lost()))
  // Stands for the server accepting a form: the first one becomes Q2, the next Q3. The answer
  // contains the form it received, so a test can compare what was really sent.
  const take = vi.fn(async (sent: object) => {
    tickets.push(ticket(`Q${tickets.length + 1}`))
    return { data: { sent } }
  })
  /** Adds the codes of the household's present tickets to the form. */
  const renew = async (sent: ReturnType<typeof form>, now: { joinCode: string }[]) => ({
    ...sent,
    beside: now.map(({ joinCode }) => joinCode),
  })
  // The default for held describes a form opened while the household had only Q1. Any later ticket
  // may therefore belong to an earlier attempt.
  const handIn = (filled: ReturnType<typeof form>, call: (sent: object) => Promise<{ data: object }> = take, held = ['Q1']) =>
    handInAtTheDoor<ReturnType<typeof form>, ReturnType<typeof ticket>>({
      key: 'lost',
      list,
      listVisits: async () => ({ data: visits }),
      underWay: '',
    })(filled, {
      code: 'P1',
      held,
      renew,
      call,
    })
  /** Hands in a form that the server accepts. The response gets lost, and the list of tickets can't be loaded. */
  async function loseReply(filled: ReturnType<typeof form>) {
    await expect(
      handIn(filled, async () => {
        // The ticket has to exist before the response is lost, and the list has to fail
        // afterwards. With a reachable list, handIn would find Q2 at once and not reject.
        await take(filled)
        isReachable = false
        return lost()
      }),
    ).rejects.toBeDefined()
    isReachable = true
    // Tests count only the sends that follow the lost response.
    take.mockClear()
  }
  // Here Q2 was already known when the form was opened, so it can't be the outcome of this form.
  return { handIn, list, loseReply, take, handInAnew: (filled: ReturnType<typeof form>) => handIn(filled, take, ['Q1', 'Q2']) }
}

test('after a lost response the form is found and not sent again, also if the reopened page has lost the signature', async () => {
  const { handIn, loseReply, take } = household()
  await loseReply(form('yes', 'sign.png'))
  // The unsigned form is swapped for the signed attempt that is otherwise equal. That attempt
  // noted Q1 as held, so Q2 is recognised as its ticket.
  expect(await handIn(form('yes'))).toEqual(ticket('Q2'))
  expect(take).not.toHaveBeenCalled()
})

test('the same answers in a form that was opened after the first form had arrived are a second form', async () => {
  const { handInAnew, loseReply } = household()
  await loseReply(form('yes'))
  expect(await handInAnew(form('yes'))).toEqual({ sent: { ...form('yes'), beside: ['Q1', 'Q2'] } })
})

test.each([
  ['an answer', form('yes'), form('no')],
  ['a signature', form('yes'), form('yes', 'sign.png')],
])('a form that was changed after a lost response is sent as a second form: %s', async (_what, first, second) => {
  const { handIn, loseReply } = household()
  await loseReply(first)
  expect(await handIn(second)).toEqual({ sent: { ...second, beside: ['Q1', 'Q2'] } })
})

test('after a refused correction the first form is still known', async () => {
  const { handIn, loseReply, take } = household()
  await loseReply(form('yes'))
  // A refusal has a known outcome, so the note of the correction is taken back and the list of
  // earlier attempts is restored.
  await expect(handIn(form('no'), () => Promise.reject({ code: '2001' }))).rejects.toBeDefined()
  expect(await handIn(form('yes'))).toEqual(ticket('Q2'))
  expect(take).not.toHaveBeenCalled()
})

test('after a correction the first answers are sent again, or else the correction would go on counting', async () => {
  const { handIn, loseReply } = household()
  await loseReply(form('yes'))
  await loseReply(form('no'))
  // The first answers are Q2 and the correction is Q3. Finding Q2 isn't enough, because the latest
  // form counts, so the form goes out again with all three codes beside it.
  expect(await handIn(form('yes'))).toEqual({ sent: { ...form('yes'), beside: ['Q1', 'Q2', 'Q3'] } })
})

test('if the tickets fail to load right before a correction is sent, the tickets of the look-up before count', async () => {
  const { handIn, list, loseReply } = household()
  await loseReply(form('yes'))
  // The first load serves the look-up for the earlier form, the second the one right before
  // sending. When the second fails, the tickets of the first are still held and reach renew.
  list.mockResolvedValueOnce({ data: [ticket('Q1'), ticket('Q2')] }).mockImplementationOnce(lost)
  const call = vi.fn(lost)
  await expect(handIn(form('no'), call)).rejects.toBeDefined()
  expect(call).toHaveBeenCalledWith(expect.objectContaining({ beside: ['Q1', 'Q2'] }))
})

// The last column tells whether Q2 may be the user's own. It may not only if visits with its code
// exist and all of them name colleagues.
test.each<[what: string, user: string, visits: { joinCode?: string; opName?: string }[] | null, isOwn: boolean]>([
  ['the visit with its code names a colleague', '沈嘉宁', [{ joinCode: 'Q2', opName: '周启航' }], false],
  ['the visit with its code names the user', '沈嘉宁', [{ joinCode: 'Q2', opName: '沈嘉宁' }], true],
  ['one of two visits with its code names the user', '沈嘉宁', ['周启航', '沈嘉宁'].map((opName) => ({ joinCode: 'Q2', opName })), true],
  ['the visit with its code names nobody', '沈嘉宁', [{ joinCode: 'Q2' }], true],
  ["the user's own name is unknown", '', [{ joinCode: 'Q2', opName: '周启航' }], true],
  ['only a visit without a code names a colleague', '沈嘉宁', [{ opName: '周启航' }], true],
  ['there are no visits', '沈嘉宁', null, true],
])('after a lost response, the user is asked unless the new ticket may be the own one: %s', async (_what, name, visits, isOwn) => {
  setStorage('userInfo', { name })
  const { handIn, loseReply, take } = household(visits)
  await loseReply(form('yes'))
  await handIn(form('yes'))
  // An own ticket is returned without a question or a send. Otherwise the user is asked once, and
  // the mocked confirmation leads to one more send.
  const times = isOwn ? 0 : 1
  expect([vi.mocked(ask).mock.calls.length, take.mock.calls.length]).toEqual([times, times])
})

test("the own ticket is found behind a colleague's", async () => {
  setStorage('userInfo', { name: '沈嘉宁' })
  const { handIn, take } = household([{ joinCode: 'Q2', opName: '周启航' }])
  // Two tickets arrive before the response is lost: Q2, whose visit names the colleague, and Q3,
  // which has no visit. The list stays reachable, so the same call skips Q2 and returns Q3 instead
  // of rejecting.
  const taken = handIn(form('yes'), async (sent) => {
    await take(sent)
    await take(sent)
    return lost()
  })
  expect(await taken).toEqual(ticket('Q3'))
})

test('a ticket without a channel counts as filled in at the door', () => {
  // A missing voteType is read as 2, which keeps Q1, while voteType 3 rules out Q3 despite its
  // status.
  expect(codesFromTheDoor([{ joinCode: 'Q1', status: 3 }, ticket('Q2'), { ...ticket('Q3'), voteType: 3 }])).toEqual(['Q1', 'Q2'])
})
