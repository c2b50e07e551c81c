import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { PlayedPhone } from './playedPhone'
import { Refusal } from './refusal'

const manifest = join(import.meta.dirname, '../../android/app/src/main/AndroidManifest.xml')

/** The Android permissions behind the names that plugins use, as each plugin's @CapacitorPlugin has them. */
const permissionsOf = (android: number): Record<string, Record<string, string[]>> => ({
  Camera: { camera: ['CAMERA'], photos: [] },
  Geolocation: { location: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'], coarseLocation: ['ACCESS_COARSE_LOCATION'] },
  // FilesystemPlugin.kt asks up to Android 10 only.
  Filesystem: { publicStorage: android <= 10 ? ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE'] : [] },
  PushNotifications: { receive: android >= 13 ? ['POST_NOTIFICATIONS'] : [] },
  Badge: { display: [] },
})

/** What the user has been asked for; he agrees to everything that the package's manifest names. */
export class Permissions {
  private readonly granted = new Set<string>()
  private readonly names: ReturnType<typeof permissionsOf>
  private readonly declared = existsSync(manifest) ? readFileSync(manifest, 'utf8') : ''

  constructor(private readonly phone: PlayedPhone) {
    this.names = permissionsOf(phone.options.android)
  }

  state(plugin: string): Record<string, string> {
    const entries = Object.entries(this.names[plugin])
    return Object.fromEntries(entries.map(([name, needed]) => [name, needed.every((permission) => this.granted.has(permission)) ? 'granted' : 'prompt']))
  }

  /** `requestPermissions` of Plugin.java and `validatePermissions` of Bridge.java. */
  async request(plugin: string, names = Object.keys(this.names[plugin])): Promise<Record<string, string>> {
    const known = names.filter((name) => name in this.names[plugin])
    if (!known.length) throw new Refusal('No valid permission alias was requested of this plugin.')
    const needed = known.flatMap((name) => this.names[plugin][name])
    const missing = needed.filter((permission) => !this.declared.includes(`"android.permission.${permission}"`))
    if (missing.length) throw new Refusal(`Missing the following permissions in AndroidManifest.xml:\n${missing.join('\n')}`)
    if (needed.some((permission) => !this.granted.has(permission))) await wait(this.phone.hesitates)
    needed.forEach((permission) => this.granted.add(permission))
    return this.state(plugin)
  }
}
