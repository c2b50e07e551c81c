// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { ask } from '@/runtime'
import { openPage } from '@/runtime/testing/openPage'
import { createReopenedForm } from './createReopenedForm'
import { useChange } from './useChange'
import { useLookUp } from './useLookUp'

// Keeps the real runtime apart from `ask`, so that a test can decide what the user answers.
vi.mock('@/runtime', async (load) => ({ ...(await load<object>()), ask: vi.fn() }))

interface Ticket {
  code: string
  status: number
}
const joined = { status: 2 }
const waiting = { status: 4 }
/**
 * `record` and the list reject with this while the connection is down, and `lose` relies on `send`
 * returning false for it.
 */
const lost = { __isNetworkError: true }

/** A list on a page, with a form that records tickets on the server. */
async function openList() {
  const tickets: Ticket[] = []
  const onItsWay: (() => void)[] = []
  let isReachable = true
  const arrive = ({ status }: { status: number }) => void tickets.push({ code: `T${tickets.length + 1}`, status })
  const record = vi.fn(async (sent: { status: number }) => arrive(sent))
  const replaces = vi.fn(async () => undefined)
  const fetchTickets = async () => (isReachable ? tickets.map((ticket) => ({ ...ticket })) : Promise.reject(lost))
  const { change } = await openPage(useChange)
  const reopenedForm = createReopenedForm<typeof joined, Ticket>(change)

  async function open(listed: Ticket[] = []) {
    reopenedForm.begin({ findOutcome: useLookUp(fetchTickets, ({ code }) => code), replaces }, listed)
    await fetchTickets()
  }
  const send = (sent: { status: number }) => reopenedForm.send({ send: sent, call: record })

  return {
    tickets,
    record,
    replaces,
    open,
    send,
    /**
     * Sends a change and loses its response, and the response of the list. `late`: the change reaches the server only at `arriveLate`.
     */
    async lose(sent: { status: number }, late = false) {
      record.mockImplementationOnce(async () => {
        if (late) onItsWay.push(() => arrive(sent))
        else arrive(sent)
        // The list has to fail as well, or the look-up could settle the outcome right after the
        // loss.
        isReachable = false
        throw lost
      })
      expect(await send(sent)).toBe(false)
      isReachable = true
      // Forgets the lost call but keeps the implementation, so the tests count the calls made
      // after the loss.
      record.mockClear()
    },
    // Doesn't empty `onItsWay`: a second call would record the same tickets again.
    arriveLate: () => onItsWay.forEach((reach) => reach()),
  }
}

test('the same content in a newly opened form means the pending record, as long as the list does not show this record', async () => {
  const { arriveLate, lose, open, record, send, tickets } = await openList()
  await open()
  await lose(joined, true)
  await open()
  arriveLate()
  // The second form has nothing pending, so `send` goes back to the first form's attempt, whose
  // look-up finds T1: no request, one ticket.
  expect([await send(joined), record.mock.calls.length, tickets.length]).toEqual([true, 0, 1])
})

test('once the list shows the record, the same content creates a second record, which is told apart from the first', async () => {
  const { lose, open, record, send, tickets } = await openList()
  await open()
  await lose(joined)
  await open([...tickets])
  // T1 was left out of the look-up when the form opened, so it no longer proves that the attempt
  // arrived. One request creates T2.
  expect([await send(joined), record.mock.calls.length, tickets.length]).toEqual([true, 1, 2])

  await open([...tickets])
  await lose(joined)
  // With T1 and T2 listed beforehand, the ticket of the lost response is recognised as T3 and
  // isn't sent again.
  expect([await send(joined), record.mock.calls.length, tickets.length]).toEqual([true, 0, 3])
})

test('in the open form a second tap creates no second record', async () => {
  const { lose, open, record, send } = await openList()
  await open()
  await lose(joined)
  expect([await send(joined), record.mock.calls.length]).toEqual([true, 0])
})

test('other content in a newly opened form corrects no pending record', async () => {
  const { arriveLate, lose, open, record, replaces, send } = await openList()
  await open()
  await lose(joined, true)
  await open()
  arriveLate()
  await lose(waiting, true)
  // The list shows a record that this form knows nothing of.
  vi.mocked(ask).mockResolvedValueOnce('confirm')
  // The open form's own pending attempt has status 4, and that request never arrives. T1 belongs
  // to the earlier form, so after the user's confirmation status 3 is sent as a new record, and
  // `replaces` stays unused.
  expect([await send({ status: 3 }), record.mock.calls.length, replaces.mock.calls.length]).toEqual([true, 1, 0])
})

test('other content in the open form corrects the pending record', async () => {
  const { lose, open, record, replaces, send } = await openList()
  await open()
  await lose(joined)
  // The attempt is pending in the open form itself, so changed content goes to `replaces`, not to
  // `record`.
  expect([await send(waiting), record.mock.calls.length, replaces.mock.calls.length]).toEqual([true, 0, 1])
})
