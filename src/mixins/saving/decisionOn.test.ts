// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import type { Attempt } from './attempts'
import { decisionOn } from './decisionOn'

const pass = { checkStatus: 2 }
/**
 * Builds `earlier` alone, the one part of an attempt that `decisionOn` reads.
 */
const after = (...earlier: (typeof pass)[]) => ({ earlier: earlier.map((sent) => ({ sent }) as Attempt<typeof pass>) })

function decisionWith(state: number) {
  const show = vi.fn()
  return {
    show,
    ...decisionOn({ seen: () => 1, now: async () => state, isAsWanted: (state, sent: typeof pass) => state === sent.checkStatus, show }),
  }
}

// The user saw state 1 and sends 2. With no earlier attempt, state 3 or 2 must be somebody else's
// decision, so nothing is sent and `show` runs once.
test.each([
  ['is as it was seen', 1, pass, 0],
  ['was decided otherwise', 3, false, 1],
  ['was decided in the same way by a colleague', 2, false, 1],
])('a record that %s', async (_what, state, sent, shown) => {
  const { renew, show } = decisionWith(state)
  expect(await renew(pass, after())).toBe(sent)
  expect(show).toHaveBeenCalledTimes(shown)
})

test("after a lost response, only the decision that was sent counts as the user's own", async () => {
  const { findOutcome, renew } = decisionWith(2)
  expect(await renew(pass, after(pass))).toBe(pass)
  expect(await findOutcome(pass, after(pass))).toBe(true)
  // State 2 comes from the user's own attempt, but without `mayCorrect` a different decision isn't
  // sent over it.
  expect(await renew({ checkStatus: 3 }, after(pass))).toBe(false)
  // The lost attempt wanted 3, so state 2 must be a colleague's.
  expect(await renew(pass, after({ checkStatus: 3 }))).toBe(false)
})
