import { expect, test, vi } from 'vitest'
import { decisionOn } from './decisionOn'

const pass = { checkStatus: 2 }
const unreachable = { __isNetworkError: true }

function decisionWith(...states: (number | object)[]) {
  const show = vi.fn()
  const now = vi.fn(() => {
    const state = states.shift()
    return typeof state === 'number' ? Promise.resolve(state) : Promise.reject(state)
  })
  return { show, ...decisionOn({ seen: () => 1, now, isAsWanted: (state, sent: typeof pass) => state === sent.checkStatus, show }) }
}

test.each([
  ['is as it was seen', 1, pass, 0],
  ['was decided otherwise', 3, false, 1],
  ['was decided in the same way by somebody else', 2, false, 1],
])('a record that %s', async (_what, state, sent, shown) => {
  const { renew, show } = decisionWith(state)
  expect(await renew(pass)).toBe(sent)
  expect(show).toHaveBeenCalledTimes(shown)
})

test("after a lost answer what was wanted is the user's own decision, and nothing else is", async () => {
  const { creates, renew } = decisionWith(unreachable, 2, 2, 2)
  await expect(creates(pass)).rejects.toBe(unreachable)
  expect(await renew(pass)).toBe(pass)
  expect(await creates(pass)).toBe(true)
  expect(await renew({ checkStatus: 3 })).toBe(false)
})
