import { existsSync, copyFileSync, mkdirSync } from 'node:fs'
import { extname, join } from 'node:path'
import { type HttpOptions, nativeRequest } from './nativeHttp'
import { sdkLevels } from './permissions'
import { albums, photosOfCamera } from './phoneFiles'
import { packageId, packageOrigin, type PlayedPhone } from './playedPhone'
import { Refusal } from './refusal'

export type PluginAnswers = Record<string, ((options: never) => unknown) | undefined>

/** Returns the replies of the plugins. Comments name the source files of the plugins, below node_modules. */
export function answersOf(phone: PlayedPhone): PluginAnswers {
  const { permissions } = phone
  const photo = (path: string) => ({
    format: 'jpeg',
    exif: {},
    path: `file://${path}`,
    webPath: `${packageOrigin}/_capacitor_file_${path}`,
  })
  const ask =
    (plugin: string) =>
    ({ permissions: names }: { permissions?: string[] }) =>
      permissions.request(plugin, names)
  const asked = Object.fromEntries(
    ['Camera', 'Geolocation', 'Filesystem', 'PushNotifications', 'Badge'].flatMap((plugin) => [
      [`${plugin}.requestPermissions`, ask(plugin)],
      [`${plugin}.checkPermissions`, () => permissions.state(plugin)],
    ]),
  )

  const send = (options: HttpOptions) => nativeRequest(options, { addressOf: (url) => phone.serverOf(url), ios: phone.options.ios })

  return {
    ...asked,
    ...systemAnswers(phone),
    ...wechatAnswers(phone),
    ...appleAnswers(phone),
    ...albumAnswers(phone),
    // HttpRequestHandler.java
    'CapacitorHttp.request': phone.options.ios ? fromCache(send) : send,
    // HttpOnce.java, which sends only texts
    'HttpOnce.request': ({ data, ...options }: HttpOptions) => send({ ...options, data: typeof data === 'string' ? data : '' }),
    // GeolocationPlugin.kt; without Google services the plugin takes Android's own position. The user is indoors, so this takes 20 s
    async 'Geolocation.getCurrentPosition'({ timeout = 10_000 }: { timeout?: number }) {
      const { coarseLocation } = await permissions.request('Geolocation', ['location'])
      if (coarseLocation !== 'granted') throw new Refusal('Location permission request was denied.', 'OS-PLUG-GLOC-0003')
      if (timeout < 20_000) throw new Refusal('Could not obtain location in time. Try with a higher timeout.', 'OS-PLUG-GLOC-0010')
      return { timestamp: Date.now(), coords: { latitude: 30.2741, longitude: 120.1551, accuracy: 12, altitude: 9, speed: 0, heading: 0 } }
    },
    // CapacitorBarcodeScannerPlugin.kt; on iOS the plugin refuses if a parameter is missing that OSBARCScanParameters.init(from:)
    // requires
    'CapacitorBarcodeScanner.scanBarcode'(options: object) {
      const complete = ['scanInstructions', 'scanButton', 'cameraDirection', 'scanOrientation', 'hint'].every((name) => name in options)
      if (phone.options.ios && !complete) throw new Refusal('Scanning parameters are invalid.', 'OS-PLUG-BARC-0008')
      if (phone.scan === null) throw new Refusal("Couldn't scan because the process was cancelled.", 'OS-PLUG-BARC-0006')
      return { ScanResult: phone.scan, format: 0 }
    },
    // LegacyCameraFlow.java: the camera writes into the package's folder of pictures, the album into the cache; the plugin deletes no
    // photo that it returns by its path
    async 'Camera.getPhoto'() {
      const { camera } = await permissions.request('Camera', ['camera'])
      if (camera !== 'granted') throw new Refusal('User denied access to camera')
      await phone.comesBack()
      return { ...photo(phone.files.addPhoto(photosOfCamera)), saved: false }
    },
    // CameraPlugin.swift asks for a permission, which Android doesn't need, and passes on the EXIF of each photo; if a reply isn't fit
    // for JSON, JS.swift sends an empty reply
    async 'Camera.pickImages'({ quality }: { quality: number }) {
      if (phone.options.ios && phone.refuses.PHOTOS) throw new Refusal('User denied access to photos')
      await phone.comesBack()
      if (!phone.picks) throw new Refusal('User cancelled photos app')
      phone.pickedQuality = quality
      await phone.writesPhotos
      if (phone.picksOdd) return {}
      return { photos: Array.from({ length: phone.picks }, () => photo(phone.files.addPhoto())) }
    },
    // PushNotificationsPlugin.java: without google-services.json FirebaseMessaging.getInstance() throws, and Bridge.callPluginMethod
    // throws the error again on its own thread
    async 'PushNotifications.register'() {
      if (!phone.options.firebase)
        return phone.kill(`RuntimeException: Default FirebaseApp is not initialized in this process ${packageId}`)
      const [event, data] = phone.hasGoogleServices
        ? ['registration', { value: 'push-token-1' }]
        : ['registrationError', { error: 'MISSING_INSTANCEID_SERVICE' }]
      setTimeout(() => void phone.notify('PushNotifications', event, data, true), 50)
    },
    'PushNotifications.removeAllDeliveredNotifications': () => void (phone.notifications = 0),
  } as PluginAnswers
}

/** Caches GET requests by address, as URLSession does: HttpRequestHandler.swift leaves the cache to URLSession. */
function fromCache(send: (options: HttpOptions) => Promise<unknown>) {
  const kept = new Map<string, Promise<unknown>>()
  return (options: HttpOptions) => {
    const { url, method = 'GET', headers } = options
    if (method !== 'GET') return send(options)
    if (!kept.has(url) || headers?.['Cache-Control'] === 'no-cache') kept.set(url, send(options))
    return kept.get(url)
  }
}

const systemAnswers = (phone: PlayedPhone) => ({
  // AppPlugin.java
  'App.getInfo': () => ({ name: 'Corvane', id: packageId, build: '1', version: '1.0' }),
  'App.exitApp': () => phone.kill('exit'),
  // DevicePlugin.java
  'Device.getInfo': () => ({
    memUsed: 1,
    model: 'M1',
    operatingSystem: 'android',
    osVersion: String(phone.options.android),
    manufacturer: 'Maker',
    isVirtual: false,
    name: 'Phone',
    webViewVersion: '120',
    ...(phone.options.ios ? { platform: 'ios' } : { platform: 'android', androidSDKVersion: sdkLevels[phone.options.android] }),
  }),
  'Device.getId': () => ({ identifier: '1f2e3d4c5b6a7988' }),
  // SplashScreenPlugin.java
  'SplashScreen.hide': () => void (phone.splashShown = false),
  // NetworkPlugin.java
  'Network.getStatus': () => phone.networkStatus(),
  // ClipboardPlugin.java
  'Clipboard.write': ({ string }: { string: string }) => void (phone.clipboard = string),
  'Clipboard.read'() {
    if (phone.clipboard === undefined) throw new Refusal('There is no data on the clipboard')
    return { value: phone.clipboard, type: 'text/plain' }
  },
  // FileViewerPlugin.kt
  'FileViewer.openDocumentFromLocalPath'({ path }: { path: string }) {
    const file = phone.files.place(path)
    if (!existsSync(file)) throw new Refusal('The file you are trying to open does not exist.', 'OS-PLUG-FLVW-0004')
    phone.shown.push(file)
  },
  // Console.swift
  'Console.log': () => undefined,
  // BrowserPlugin.swift and Browser.swift; BrowserPlugin.java rejects with the same words where no browser is installed
  'Browser.open'({ url }: { url?: string }) {
    if (phone.pageAbove || !/^https?:/i.test(url ?? '')) throw new Refusal('Unable to display URL')
    phone.pageAbove = url
  },
  // NativeSettingsPlugin.java
  'NativeSettings.open'({ optionAndroid }: { optionAndroid?: string }) {
    if (!optionAndroid) throw new Refusal('Missing option parameter')
    phone.permissions.allowAll()
    return { status: true }
  },
  // BadgePlugin.java
  'Badge.set': ({ count }: { count: number }) => void (phone.badge = count),
  // AppUpdatePlugin.java
  'AppUpdate.getAppUpdateInfo'() {
    if (!phone.hasGoogleServices) throw new Refusal('GooglePlayServices are not available.')
    const [availableVersionCode, updateAvailability] = phone.isOutdated ? ['2', 2] : ['1', 1]
    return {
      currentVersionName: '1.0',
      currentVersionCode: '1',
      availableVersionCode,
      updateAvailability,
      updatePriority: 0,
      installStatus: 0,
    }
  },
  'AppUpdate.openAppStore': () => undefined,
})

/** CapacitorWechatPlugin.java, WechatConstants.java and, for pictures, WechatImageHelper.java */
function wechatAnswers(phone: PlayedPhone) {
  let configured = false
  const ready = () => {
    if (!configured) throw new Refusal('WeChat SDK is not configured. Call initialize() or set plugin config.')
    if (!phone.hasWechat) throw new Refusal('WeChat is not installed on this device.')
  }
  /** Fields that `buildRichShare` requires, by type. */
  const required: Record<string, string | undefined> = {
    text: undefined,
    image: 'imageUrl',
    link: 'link',
    miniprogram: 'miniProgramUsername',
  }
  /** Returns a picture as a data URL. */
  const load = async (picture: string) => {
    if (!picture.startsWith('http')) return picture
    const answer = await fetch(phone.serverOf(picture)).catch(() => undefined)
    if (!answer?.ok) throw new Refusal('Unable to load media content for sharing.')
    return `data:image/png;base64,${Buffer.from(await answer.arrayBuffer()).toString('base64')}`
  }
  /** Checks the pictures as WeChat does: a card for a mini program has a picture, and no preview is larger than 64 KB. */
  const check = async (type: string, picture?: string) => {
    const fits = picture ? (await phone.previewSize(await load(picture))) <= 64 * 1024 : type !== 'miniprogram'
    if (!fits) throw new Refusal('Failed to send request to WeChat.')
  }

  return {
    'CapacitorWechat.initialize'({ appId }: { appId?: string }) {
      if (!appId) throw new Refusal('Missing appId parameter.')
      configured = true
    },
    'CapacitorWechat.isInstalled': () => ({ installed: configured && phone.hasWechat }),
    'CapacitorWechat.auth'({ scope, state = 'made-up' }: { scope?: string; state?: string }) {
      ready()
      if (!scope) throw new Refusal('Missing scope parameter.')
      return { code: 'known', state }
    },
    async 'CapacitorWechat.share'(share: Record<string, string> & { scene?: number }) {
      ready()
      const { scene, type, imageUrl, thumbUrl } = share
      if (scene === undefined || !type) throw new Refusal('Invalid or missing arguments.')
      if (!(type in required)) throw new Refusal(`Unsupported share type: ${type}`)
      const field = required[type]
      if (field && !share[field]) throw new Refusal(`${field} is required for ${type} shares.`)
      await check(type, thumbUrl ?? imageUrl)
      phone.shared.push(share)
    },
  }
}

/** AppleSignIn.swift and SignInResult.swift, for a first sign-in without an email address. Later sign-ins have no name, either */
const appleAnswers = (phone: PlayedPhone) => ({
  'AppleSignIn.signIn'() {
    if (phone.appleUser === null) throw new Refusal('Sign in was canceled.', 'SIGN_IN_CANCELED')
    return {
      authorizationCode: 'apple-code',
      idToken: 'apple-token',
      user: phone.appleUser,
      realUserStatus: 'LIKELY_REAL',
      email: null,
      givenName: '嘉宁',
      familyName: '沈',
    }
  },
})

/** MediaPlugin.java */
const albumAnswers = ({ files }: PlayedPhone) => ({
  'Media.getAlbumsPath': () => ({ path: albums }),
  'Media.createAlbum'({ name }: { name: string }) {
    const folder = files.place(join(albums, name))
    if (existsSync(folder)) throw new Refusal('Album already exists', 'filesystemError')
    mkdirSync(folder)
  },
  'Media.savePhoto'({ path, albumIdentifier, fileName }: { path: string; albumIdentifier?: string; fileName: string }) {
    if (!albumIdentifier) throw new Refusal('Album identifier required', 'argumentError')
    if (!existsSync(files.place(albumIdentifier)))
      throw new Refusal('Album identifier does not exist, use getAlbums() to get', 'argumentError')
    const filePath = join(albumIdentifier, fileName + extname(path))
    copyFileSync(files.place(path), files.place(filePath))
    return { filePath }
  },
})
