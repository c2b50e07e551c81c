import { Permissions, type sdkLevels } from './permissions'
import { PhoneFiles } from './phoneFiles'
import { Refusal } from './refusal'

/** Where the web view has the app from. */
export const packageOrigin = 'https://localhost'
export const packageId = 'app.corvane.mobile'

export interface PhoneOptions {
  /** The web build that the package holds. */
  build: string
  /** The server that answers for `https://api.example.com`. */
  server: string
  android: keyof typeof sdkLevels
  /** Plugins that the package lacks. */
  missing?: readonly string[]
  /** Plugins that refuse every call, and those that never answer one. */
  broken?: readonly string[]
  silent?: readonly string[]
  /** google-services.json was there when the package was built, so Firebase starts. */
  firebase?: boolean
  /** Its web view knows no message listeners yet: every frame finds the bridge. */
  oldWebView?: boolean
  /** An iPhone: its own bridge, which every frame finds, and the scanner that wants all of its parameters. The rest is played as for Android. */
  ios?: boolean
}

/** Values that a test sets on the phone, and that its plugins read. */
export abstract class PlayedPhone {
  readonly files = new PhoneFiles()
  readonly permissions: Permissions
  network: 'wifi' | 'none' = 'wifi'
  clipboard: string | undefined
  /** What the next scan reads; null: the user cancels. */
  scan: string | null = null
  /** How many photos the user picks in the album; 0: the user cancels. */
  picks = 1
  /** One of them has an EXIF that isn't fit for JSON. */
  picksOdd = false
  /** The album has closed, and the phone still writes them. */
  writesPhotos: Promise<unknown> = Promise.resolve()
  /** How well the album was last asked to write them, in percent. */
  pickedQuality: number | undefined
  /** How long the user reads a question for a permission, in ms. */
  hesitates = 0
  /** Permissions that the user refuses, by their short names; "for ever": Android asks no more. */
  refuses: Record<string, 'once' | 'for ever'> = {}
  /** The permissions that he was asked for. */
  readonly questions: string[] = []
  /** Documents that another program was given to show. */
  readonly shown: string[] = []
  hasWechat = true
  /** The web page that lies above the app. */
  pageAbove: string | undefined
  /** What went to WeChat's chats. */
  readonly shared: object[] = []
  /** Who signs in with Apple; null: the user cancels. */
  appleUser: string | null = 'known'
  hasGoogleServices = true
  /** The store has a newer version of the app. */
  isOutdated = false
  splashShown = true
  /** Why the process ended. */
  ended: string | undefined

  constructor(readonly options: PhoneOptions) {
    this.permissions = new Permissions(this)
  }

  /** The process ends. */
  abstract kill(reason?: string): Promise<void>
  /** How many bytes its JPEG of this picture has; quality 90, as WechatImageHelper.java begins with. */
  abstract previewSize(picture: string): Promise<number>
  /** A plugin tells whoever listens; `retain`: or the first who will. */
  abstract notify(pluginId: string, eventName: string, data: object, retain?: boolean): Promise<void>

  /** The user was outside the app, if only for a question of the system: Android's Network.java begins to listen anew, and hears how things stand. */
  async comesBack() {
    if (!this.options.ios) await this.notify('Network', 'networkStatusChange', this.networkStatus())
  }

  networkStatus = () => ({ connected: this.network !== 'none', connectionType: this.network })

  /** The local server's address for one of the backend; nobody else answers. */
  serverOf(url: string): string {
    const { origin, host } = new URL(url)
    if (origin === packageOrigin) throw new Refusal('Failed to connect to localhost/127.0.0.1:443', 'ConnectException')
    if (this.network === 'none' || host !== 'api.example.com') {
      throw new Refusal(`Unable to resolve host "${host}": No address associated with hostname`, 'UnknownHostException')
    }
    return url.replace(origin, this.options.server)
  }
}
