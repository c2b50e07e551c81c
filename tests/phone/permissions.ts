import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { Refusal } from './refusal'

const manifest = join(import.meta.dirname, '../../android/app/src/main/AndroidManifest.xml')

/** The Android permissions behind the names that plugins use, as each plugin's @CapacitorPlugin has them for Android 14. */
const permissionsOf: Record<string, Record<string, string[]>> = {
  Camera: { camera: ['CAMERA'], photos: [] },
  Geolocation: { location: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'], coarseLocation: ['ACCESS_COARSE_LOCATION'] },
  Filesystem: { publicStorage: [] },
  PushNotifications: { receive: ['POST_NOTIFICATIONS'] },
  Badge: { display: [] },
}

/** What the user has been asked for; he agrees to everything that the package's manifest names. */
export class Permissions {
  private readonly granted = new Set<string>()
  private readonly declared = existsSync(manifest) ? readFileSync(manifest, 'utf8') : ''

  state(plugin: string): Record<string, string> {
    const entries = Object.entries(permissionsOf[plugin])
    return Object.fromEntries(entries.map(([name, needed]) => [name, needed.every((permission) => this.granted.has(permission)) ? 'granted' : 'prompt']))
  }

  /** `requestPermissions` of Plugin.java and `validatePermissions` of Bridge.java. */
  request(plugin: string, names: string[] = Object.keys(permissionsOf[plugin])): Record<string, string> {
    const known = names.filter((name) => name in permissionsOf[plugin])
    if (!known.length) throw new Refusal('No valid permission alias was requested of this plugin.')
    const needed = known.flatMap((name) => permissionsOf[plugin][name])
    const missing = needed.filter((permission) => !this.declared.includes(`"android.permission.${permission}"`))
    if (missing.length) throw new Refusal(`Missing the following permissions in AndroidManifest.xml:\n${missing.join('\n')}`)
    needed.forEach((permission) => this.granted.add(permission))
    return this.state(plugin)
  }
}
