import { Permissions, type sdkLevels } from './permissions'
import { PhoneFiles } from './phoneFiles'
import { Refusal } from './refusal'

/** Origin from which the web view loads the app. */
export const packageOrigin = 'https://localhost'
export const packageId = 'app.corvane.mobile'

export interface PhoneOptions {
  /** Folder of the web build that the package contains. */
  build: string
  /** Address of the server that answers for `https://api.example.com`. */
  server: string
  android: keyof typeof sdkLevels
  /** Plugins that the package lacks. */
  missing?: readonly string[]
  /** Plugins that refuse all calls, but accept listeners. `silent`: plugins that never answer. */
  broken?: readonly string[]
  silent?: readonly string[]
  /** True if google-services.json was there when the package was built, so that Firebase starts. */
  firebase?: boolean
  /** True if the web view is too old for message listeners: every frame finds the bridge. */
  oldWebView?: boolean
  /** True for an iPhone: the bridge, which every frame finds, and a few plugins work as on iOS. The rest works as on Android. */
  ios?: boolean
}

/** State of a simulated phone. A test sets some of the values, the plugins set others. */
export abstract class PlayedPhone {
  readonly files = new PhoneFiles()
  readonly permissions: Permissions
  network: 'wifi' | 'none' = 'wifi'
  clipboard: string | undefined
  /** Text that the next scan reads; null: the user cancels. */
  scan: string | null = null
  /** Number of photos that the user picks in the album; 0: the user cancels. */
  picks = 1
  /** True if a picked photo has an EXIF that isn't fit for JSON. */
  picksOdd = false
  /** Ends when the phone has written the picked photos. The album has closed before. */
  writesPhotos: Promise<unknown> = Promise.resolve()
  /** Quality in percent that the app asked for when the user last picked photos. */
  pickedQuality: number | undefined
  /** Time in ms for which the user reads a question for a permission. */
  hesitates = 0
  /** Permissions that the user refuses, by their short names. "for ever": Android doesn't ask again. */
  refuses: Record<string, 'once' | 'for ever'> = {}
  /** Permissions for which the user was asked. */
  readonly questions: string[] = []
  /** Documents that another program was asked to show. */
  readonly shown: string[] = []
  hasWechat = true
  /** Address of the web page that shows above the app. */
  pageAbove: string | undefined
  /** Content that was shared to WeChat's chats. */
  readonly shared: object[] = []
  /** User who signs in with Apple; null: the user cancels. */
  appleUser: string | null = 'known'
  /** Number on the app's icon, and notifications that the user hasn't tapped. */
  badge = 0
  notifications = 0
  hasGoogleServices = true
  /** True if the store has a newer version of the app. */
  isOutdated = false
  splashShown = true
  /** Reason for which the process ended. */
  ended: string | undefined

  constructor(readonly options: PhoneOptions) {
    this.permissions = new Permissions(this)
  }

  /** Ends the process. */
  abstract kill(reason?: string): Promise<void>
  /** Returns the size in bytes of this picture as JPEG, with quality 90, with which WechatImageHelper.java begins. */
  abstract previewSize(picture: string): Promise<number>
  /** Sends an event of a plugin to its listeners. `retain` keeps the event for the first later listener. */
  abstract notify(pluginId: string, eventName: string, data: object, retain?: boolean): Promise<void>

  /**
   * Simulates the user's return to the app, also from a question of the system: Android's Network.java listens again and sends the
   * present state.
   */
  async comesBack() {
    if (!this.options.ios) await this.notify('Network', 'networkStatusChange', this.networkStatus())
  }

  networkStatus = () => ({ connected: this.network !== 'none', connectionType: this.network })

  /** Returns the local server's address for an address of the backend. All other hosts are unreachable. */
  serverOf(url: string): string {
    const { origin, host } = new URL(url)
    if (origin === packageOrigin) throw new Refusal('Failed to connect to localhost/127.0.0.1:443', 'ConnectException')
    if (this.network === 'none' || host !== 'api.example.com') {
      throw new Refusal(`Unable to resolve host "${host}": No address associated with hostname`, 'UnknownHostException')
    }
    return url.replace(origin, this.options.server)
  }
}
