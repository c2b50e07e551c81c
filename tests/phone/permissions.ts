import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { PlayedPhone } from './playedPhone'
import { Refusal } from './refusal'

const manifest = readFileSync(join(import.meta.dirname, '../../android/app/src/main/AndroidManifest.xml'), 'utf8')

export const sdkLevels = { 10: 29, 12: 31, 14: 34 }

const files = ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE']
/** Android permissions behind names that plugins use, as in the plugins' @CapacitorPlugin. */
const permissionsOf = (sdk: number): Record<string, Record<string, string[]>> => ({
  Camera: { camera: ['CAMERA'], photos: [] },
  Geolocation: { location: ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'], coarseLocation: ['ACCESS_COARSE_LOCATION'] },
  Filesystem: { publicStorage: files, publicStorageAboveAPI29: files.slice(0, 1) },
  PushNotifications: { receive: sdk >= 33 ? ['POST_NOTIFICATIONS'] : [] },
  Badge: { display: [] },
})

type State = 'granted' | 'denied' | 'prompt' | 'prompt-with-rationale'

/** Permissions for which the user was asked, with the answers. */
export class Permissions {
  private readonly states = new Map<string, State>()
  private readonly names: ReturnType<typeof permissionsOf>
  private readonly sdk: number

  constructor(private readonly phone: PlayedPhone) {
    this.sdk = sdkLevels[phone.options.android]
    this.names = permissionsOf(this.sdk)
  }

  /** Returns the states as `getPermissionStates` of Bridge.java does. */
  state(plugin: string): Record<string, State> {
    const worst = (needed: string[]) =>
      needed.map((permission) => this.states.get(permission) ?? 'prompt').find((state) => state !== 'granted') ?? 'granted'
    return Object.fromEntries(Object.entries(this.names[plugin]).map(([name, needed]) => [name, worst(needed)]))
  }

  /** Works as `requestPermissions` of Plugin.java. FilesystemPlugin.kt asks for nothing if the app's own files need no permission. */
  async request(plugin: string, names = Object.keys(this.names[plugin])): Promise<Record<string, State>> {
    if (plugin === 'Filesystem' && this.mayUseFiles(false)) return { publicStorage: 'granted' }
    const known = names.filter((name) => name in this.names[plugin])
    if (!known.length) throw new Refusal('No valid permission alias was requested of this plugin.')
    await this.ask(known.flatMap((name) => this.names[plugin][name]))
    return this.state(plugin)
  }

  /** Works as `runWithPermission` of FilesystemPlugin.kt, for files outside the package's own folder. */
  async needFiles(isWholePath: boolean): Promise<void> {
    if (this.mayUseFiles(isWholePath)) return
    await this.ask(files)
    if (!this.mayUseFiles(true)) throw new Refusal('Unable to do file operation, user denied permission request.', 'OS-PLUG-FILE-0007')
  }

  /** Works as `isStoragePermissionGranted` of FilesystemPlugin.kt. */
  private mayUseFiles(isWholePath: boolean): boolean {
    const { publicStorage, publicStorageAboveAPI29 } = this.state('Filesystem')
    return this.sdk >= 33 || (this.sdk >= 30 ? !isWholePath || publicStorageAboveAPI29 === 'granted' : publicStorage === 'granted')
  }

  /** Shows the system's dialogs, then works as `validatePermissions` of Bridge.java. */
  private async ask(permissions: string[]): Promise<void> {
    const open = permissions.filter((permission) => this.states.get(permission) !== 'granted')
    if (open.some((permission) => this.states.get(permission) !== 'denied')) {
      this.phone.questions.push(...open)
      await wait(this.phone.hesitates)
      await this.phone.comesBack()
    }
    for (const permission of open) {
      const refused = this.phone.refuses[permission]
      this.states.set(permission, refused ? (refused === 'for ever' ? 'denied' : 'prompt-with-rationale') : 'granted')
    }
    const missing = permissions.filter((permission) => !this.isDeclared(permission))
    if (missing.length) throw new Refusal(`Missing the following permissions in AndroidManifest.xml:\n${missing.join('\n')}`)
  }

  private isDeclared(permission: string): boolean {
    const [, highest = Infinity] = new RegExp(`"android.permission.${permission}"(?: android:maxSdkVersion="(\\d+)")?`).exec(manifest) ?? [
      ,
      0,
    ]
    return this.sdk <= Number(highest)
  }

  /** Grants all permissions for which the user was asked, as the user can in the phone's settings. */
  allowAll() {
    this.states.forEach((_state, permission) => this.states.set(permission, 'granted'))
  }
}
