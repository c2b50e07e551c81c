import type { PermissionAnswer } from '../contract'
import { tryPlugin } from './bridge'

/**
 * Which plugin asks for which of Android's permissions. The others need no question: they come with the installation, or the
 * system's own album and dialler do the work.
 */
const questions: { asksFor: RegExp; ask: () => Promise<string | undefined> }[] = [
  {
    asksFor: /\.CAMERA$/,
    ask: async () => (await tryPlugin(({ Camera }) => Camera.requestPermissions({ permissions: ['camera'] })))?.camera,
  },
  {
    asksFor: /_(FINE|COARSE)_LOCATION$/,
    async ask() {
      const answer = await tryPlugin(({ Geolocation }) => Geolocation.requestPermissions({ permissions: ['location'] }))
      return answer?.coarseLocation === 'granted' ? 'granted' : answer?.location
    },
  },
  {
    asksFor: /_EXTERNAL_STORAGE$/,
    ask: async () => (await tryPlugin(({ Filesystem }) => Filesystem.requestPermissions()))?.publicStorage,
  },
]

/** Where nobody can be asked, the feature itself will say what is wrong. */
const valueOf = (state = 'granted'): PermissionAnswer => (state === 'granted' ? 1 : state === 'denied' ? -1 : 0)

/** The worst answer to all of them. Android shows one question at a time. */
export async function askShellForPermissions(names: string[]): Promise<PermissionAnswer> {
  const answers: PermissionAnswer[] = [1]
  for (const { asksFor, ask } of questions) {
    if (names.some((name) => asksFor.test(name))) answers.push(valueOf(await ask()))
  }
  return Math.min(...answers) as PermissionAnswer
}
