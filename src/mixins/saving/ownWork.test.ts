/*
 * Plays saves with different outcomes against a simulated server and checks which names end up in
 * its list. Each save passes through `renew`, which merges the typed list with the stored one, and
 * its outcome then decides whether the edit stays pending. Later saves depend on that state, so
 * the order of calls within a test matters.
 */
import { expect, test } from 'vitest'
import { createOwnWork } from './ownWork'

/**
 * Without a rule for the list, an edited list would replace the server's as a whole and drop the
 * names added by colleagues.
 */
const byName = { mergeRules: { staff: (name: string) => name } }

/** A record on a server whose responses may get lost, and a form that edits the list of its staff. */
function edited(staff: string[], { shows = false } = {}) {
  let stored = { staff }
  const form = { staff: [...staff] }
  const own = createOwnWork({ staff }, byName)
  async function save(typed: string[], outcome: 'answered' | 'lost' | 'refused' | 'unseen' = 'answered'): Promise<string[]> {
    form.staff = typed
    const look = async () => {
      if (outcome === 'unseen') throw new Error('no line')
      return stored
    }
    const renew = own.renew<{ staff: string[] }>(look, shows ? (loaded) => own.take(form, loaded as typeof form) : undefined)
    const sent = { staff: [...typed] }
    const attempt = { isPending: false }
    const now = await renew(sent, attempt).catch(() => sent)
    // Set only after `renew`, which has noted this same object: the next save reads the flag from
    // it. 'lost' and 'unseen' both store the content, but the form never learns of it.
    attempt.isPending = outcome === 'lost' || outcome === 'unseen'
    if (outcome !== 'refused') stored = now
    if (outcome === 'answered') own.saved(now)
    return stored.staff
  }
  return { save, form, colleague: (change: (staff: string[]) => string[]) => (stored = { staff: change(stored.staff) }) }
}

test.each([false, true])(
  'a name added by mistake can be removed after two lost responses, and the name added by a colleague stays (%s)',
  async (shows) => {
    const { save, form, colleague } = edited(['甲'], { shows })
    await save(['甲', '误加'], 'lost')
    colleague((staff) => [...staff, '同事加的'])
    await save([...form.staff, '也误加'], 'lost')
    // If the form has taken in the colleague's name, the typed list must contain it, or its
    // absence would count as a removal.
    expect(await save(['甲', ...(shows ? ['同事加的'] : [])])).toEqual(['甲', '同事加的'])
  },
)

test('a name can be taken back even if the look before its save got no response', async () => {
  const { save } = edited(['甲'])
  // The edit is noted before the look fails, so the next save still knows 误加 as the user's own.
  await save(['甲', '误加'], 'unseen')
  expect(await save(['甲'])).toEqual(['甲'])
})

test("a refused edit isn't the user's own: if a colleague makes the same edit, it stays", async () => {
  const { save, colleague } = edited(['甲'])
  await save(['甲', '乙'], 'refused')
  colleague((staff) => [...staff, '乙'])
  expect(await save(['甲'])).toEqual(['甲', '乙'])
})

test("the last pending save stays the user's own while the server shows only the save before", async () => {
  const own = createOwnWork({ staff: ['甲', '乙'] }, byName)
  for (const staff of [['乙'], ['甲', '乙']]) own.note({ isPending: true }, { staff })
  // Shows the first save (甲 removed) but not the second (甲 added again), so only the first is
  // settled. When 甲 appears later, it still counts as the user's own, and sending 乙 alone removes
  // it.
  own.take({ staff: [] }, { staff: ['乙'] })
  const renew = own.renew(async () => ({ staff: ['甲', '乙'] }))
  expect(await renew({ staff: ['乙'] }, { isPending: false })).toEqual({ staff: ['乙'] })
})
