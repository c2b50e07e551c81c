import type { PermissionAnswer } from '../contract'
import { tryPlugin } from './bridge'

/**
 * Plugins that request Android's permissions. The other permissions that pages ask for needn't be requested: they are granted by the
 * installation, or the system's own album and dialler do the work.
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

/** Converts a plugin's result. A missing or failing plugin counts as "granted": the feature itself will report the failure. */
const valueOf = (state = 'granted'): PermissionAnswer => (state === 'granted' ? 1 : state === 'denied' ? -1 : 0)

/** Requests permissions one after the other, as Android shows a single dialog at a time. Returns the worst answer. */
export async function askShellForPermissions(names: string[]): Promise<PermissionAnswer> {
  const answers: PermissionAnswer[] = [1]
  for (const { asksFor, ask } of questions) {
    if (names.some((name) => asksFor.test(name))) answers.push(valueOf(await ask()))
  }
  return Math.min(...answers) as PermissionAnswer
}
