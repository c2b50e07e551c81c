/*
 * Runs `openLens` against a simulated phone and checks which lenses it opens, in which order, and
 * which one stays open. `playLenses` replaces `navigator.mediaDevices` and records each opening,
 * while `live` holds the lenses not yet stopped. Each test must call it before importing
 * `openLens`, because the module remembers the main lens between calls.
 */
import { expect, test, vi } from 'vitest'

const [wide, front, main] = ['camera2 2, facing back', 'camera2 1, facing front', 'camera2 0, facing back']
const android = [wide, front, main]

/** Plays the lenses of a phone, in the order of its web view. Only one lens can be open. */
function playLenses(lenses: string[], { broken = '', hidesIds = false } = {}) {
  const opened: string[] = []
  const live = new Set<string>()
  const idOf = (label: string) => (hidesIds ? '' : `id of ${label}`)
  const mediaDevices = {
    async getUserMedia({ video }: { video: { facingMode?: string | object; deviceId?: { exact: string } } }) {
      const facing = video.facingMode === 'user' ? /front/i : /back/i
      // Without an id the first lens in the list that faces the right way wins, so `android` gives
      // its wide lens.
      const label = lenses.find((each) => (video.deviceId ? idOf(each) === video.deviceId.exact : facing.test(each)))!
      // Opening a second lens before the first is stopped fails, which forces `openLens` to stop
      // one before it changes to another.
      if (live.size || label === broken) throw new Error('NotReadableError')
      opened.push(label)
      live.add(label)
      const track = { label, stop: () => live.delete(label) }
      return { getTracks: () => [track], getVideoTracks: () => [track] }
    },
    enumerateDevices: async () => lenses.map((label) => ({ label: hidesIds ? '' : label, deviceId: idOf(label) })),
  }
  vi.stubGlobal('navigator', { mediaDevices })
  // Makes the next import load a fresh module, in which no main lens is remembered from an earlier
  // test.
  vi.resetModules()
  return { opened, live }
}

test.each<[name: string, lenses: string[], options: Parameters<typeof playLenses>[1], lens: 'back' | 'front', opened: string[]]>([
  ['an Android opens its main lens, and the next time at once', android, {}, 'back', [wide, main, main]],
  ['an Android with a broken main lens opens another', android, { broken: main }, 'back', [wide, wide, wide, wide]],
  ['an Android that hides the ids keeps the opened lens', android, { hidesIds: true }, 'back', [wide, wide]],
  ['an Android that lists a front lens last opens only back lenses', [wide, front], {}, 'back', [wide, wide, wide]],
  ['an Android opens its front lens', android, {}, 'front', [front, front]],
  ['an iPhone keeps the opened lens', ['Front Camera', 'Back Camera', 'Back Telephoto Camera'], {}, 'back', ['Back Camera', 'Back Camera']],
])('%s', async (_name, lenses, options, lens, expected) => {
  const { opened, live } = playLenses(lenses, options)
  const { openLens } = await import('./openLens')
  // The second round shows what was remembered. With a broken main lens nothing is, so both rounds
  // open the wide lens, fail on the main one and open the wide one again: four entries.
  for (const _ of [1, 2]) {
    const stream = await openLens(lens, {}, () => true)
    // Only the returned lens may be live; any other would be one that nobody stops.
    expect([...live]).toEqual([stream.getVideoTracks()[0].label])
    stream.getVideoTracks()[0].stop()
  }
  expect(opened).toEqual(expected)
})

test('a camera that was closed while a lens opened opens no further lens', async () => {
  const { opened } = playLenses(android)
  const { openLens } = await import('./openLens')
  await openLens('back', {}, () => false)
  // The lens that was already open is returned, and stopping it is left to the caller.
  expect(opened).toEqual([wide])
})
