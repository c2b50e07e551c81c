// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { clearStorage } from '@/runtime'
import { handInAtTheDoor } from './handInAtTheDoor'

beforeEach(clearStorage)

const lost = () => Promise.reject({ __isNetworkError: true })
const ticket = (joinCode: string) => ({ joinCode, status: 3, voteType: 2 as const })

/** A household that held Q1. Its form was sent, the server knows it as Q2, and neither the reply nor the list of tickets came. */
async function loseReply() {
  const list = vi.fn(() => Promise.resolve({ data: [ticket('Q2'), ticket('Q1')] }))
  // The app may be closed between two tries.
  const handIn = (said: string, call: () => Promise<{ data: object }>) =>
    handInAtTheDoor({ key: 'lost', list, underWay: '' })({ code: 'P1', held: ['Q1'], said }, call)
  list.mockImplementationOnce(lost)
  await expect(handIn('yes', lost)).rejects.toBeDefined()
  return handIn
}

test('a form whose reply got lost is found, not sent again', async () => {
  const handIn = await loseReply()
  const call = vi.fn(lost)
  expect(await handIn('yes', call)).toEqual(ticket('Q2'))
  expect(call).not.toHaveBeenCalled()
})

test('a corrected form is never taken for the one before', async () => {
  const handIn = await loseReply()
  await expect(handIn('no', lost)).rejects.toBeDefined()
  expect(await handIn('no', async () => ({ data: ticket('Q3') }))).toEqual(ticket('Q3'))
})
