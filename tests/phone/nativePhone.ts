import { existsSync, readFileSync, statSync } from 'node:fs'
import { basename, extname, join } from 'node:path'
import type { BrowserContext, CDPSession, Page } from '@playwright/test'
import { NativeDatabase } from './nativeDatabase'
import type { FileOptions } from './phoneFiles'
import { answersOf, type PluginAnswers } from './pluginAnswers'
import { pluginHeaders } from './pluginHeaders'
import { packageOrigin, type PhoneOptions, PlayedPhone } from './playedPhone'
import { Refusal } from './refusal'

const root = join(import.meta.dirname, '../..')
const bridgeScript = join(root, 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js')
const mimeTypes: Record<string, string> = {
  '.html': 'text/html',
  '.js': 'application/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.wasm': 'application/wasm',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.woff2': 'font/woff2',
}

interface Call {
  page: Page
  callbackId: string
  pluginId: string
  methodName: string
  options: Record<string, unknown>
}

/** A phone with the app's package. The bridge is Capacitor's own. The plugins are simulated to work as their sources do. */
export class NativePhone extends PlayedPhone {
  /** Calls that came over the bridge, as "Plugin.method". Calls to `silent` plugins are left out. */
  readonly calls: string[] = []
  /** Errors that no script caught, and calls that aren't simulated, except calls for files and the database. */
  readonly errors: string[] = []
  /** Decides whether an accident happens at a call: the plugin fails, or the process ends before the call or before its reply. */
  accident?: (call: string, options: Record<string, unknown>) => 'fails' | 'ends before' | 'ends after' | undefined
  private readonly database = new NativeDatabase(this.options.ios)
  private readonly answers: PluginAnswers
  private readonly listeners: { page: Page; pluginId: string; eventName: string; callbackId: string }[] = []
  private readonly retained: { pluginId: string; eventName: string; data: object }[] = []
  private session!: Promise<CDPSession>
  private running = 0
  private lastCallAt = 0

  constructor(
    readonly page: Page,
    options: PhoneOptions,
  ) {
    super(options)
    this.answers = answersOf(this)
  }

  async install() {
    const context = this.page.context()
    this.session = context.newCDPSession(this.page)
    context.on('weberror', (error) => this.errors.push(String(error.error())))
    await context.exposeBinding('__toNative', ({ page }, message: string) => {
      if (message === 'loaded') this.forgetListeners(page)
      else void this.receive({ ...JSON.parse(message), page })
    })
    await context.addInitScript({ content: this.injectedScript() })
    await context.route(`${packageOrigin}/**`, (route) => route.fulfill(this.localFile(new URL(route.request().url()).pathname)))
    await this.routeToServer(context)
  }

  /** Returns the scripts that the phone adds to each page, in the order of JSInjector.java. */
  private injectedScript(): string {
    const headers = pluginHeaders(this.options.ios).filter(({ name }) => !this.options.missing?.includes(name))
    const plugins = headers.map(
      ({ name }) => `Capacitor.Plugins.${name} = { addListener: (event, callback) => Capacitor.addListener('${name}', event, callback) }`,
    )
    const { ios, oldWebView } = this.options
    const native = ios
      ? 'window.webkit = { messageHandlers: { bridge: { postMessage: (message) => void __toNative(JSON.stringify(message)) } } }'
      : `window.androidBridge = Object.assign(${oldWebView ? '{}' : 'new EventTarget()'}, { postMessage: (message) => void __toNative(message) })`
    // With addJavascriptInterface and WKUserContentController all frames get the bridge, with addWebMessageListener only the app's own
    // page.
    return `if (window === top ? location.origin === '${packageOrigin}' : ${Boolean(ios || oldWebView)}) {
      ${native}
    }
    if (window === top && location.origin === '${packageOrigin}') {
      window.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {} }
      window.WEBVIEW_SERVER_URL = '${packageOrigin}'
      ${readFileSync(bridgeScript, 'utf8')}
      ${plugins.join('\n')}
      Capacitor.PluginHeaders = ${JSON.stringify(headers)}
      void __toNative('loaded')
    }`
  }

  /** Returns a local file as WebViewLocalServer.java does. */
  private localFile(path: string) {
    const kept = /^\/_capacitor_file_(.*)/.exec(path)
    const page = path === '/' || !basename(path).includes('.') ? '/index.html' : path
    const file = kept ? this.files.place(decodeURIComponent(kept[1])) : join(this.options.build, decodeURIComponent(page))
    if (!existsSync(file) || statSync(file).isDirectory()) return { status: 404, body: '' }
    return { status: 200, contentType: mimeTypes[extname(file).toLowerCase()] ?? 'application/octet-stream', body: readFileSync(file) }
  }

  /** Passes the web view's own requests to the local server, for instance requests for pictures and frames. */
  private async routeToServer(context: BrowserContext) {
    await context.route(/^https?:\/\/api\.example\.com\//, async (route) => {
      if (this.network === 'none') return route.abort('internetdisconnected')
      // A test may end before the response arrives.
      await route
        .fetch({ url: this.serverOf(route.request().url()), maxRedirects: 0 })
        .then((response) => route.fulfill({ response }))
        .catch(() => undefined)
    })
  }

  /** Starts the app, also after `kill`. */
  async start(address = '/') {
    this.ended = undefined
    this.splashShown = true
    await this.page.goto(packageOrigin + address)
  }

  /** Ends the process. The web view, its listeners and connections are lost; files and databases stay. */
  async kill(reason = 'killed') {
    this.listeners.length = 0
    this.database.endProcess()
    await this.page.goto('about:blank')
    this.ended = reason
  }

  /** Removes the listeners of a web view that loads again (Bridge.reset). Events that plugins retain stay. */
  private forgetListeners(page: Page) {
    const others = this.listeners.filter((listener) => listener.page !== page)
    this.listeners.splice(0, this.listeners.length, ...others)
  }

  async setNetwork(network: NativePhone['network']) {
    this.network = network
    await this.notify('Network', 'networkStatusChange', this.networkStatus())
  }

  /** Presses the back key, as AppPlugin.java passes it on. */
  pressBack = () => this.notify('App', 'backButton', { canGoBack: false }, true)

  /** Presses another key, as MainActivity passes it on by `triggerWindowJSEvent` of Bridge.java. */
  pressKey = (keyCode: number) => this.evaluate(`Capacitor.triggerEvent('hardwarekey', 'window', { "keyCode": ${keyCode} })`)

  /** Sends an event as `notifyListeners` of Plugin.java does. `retain` keeps the event until there is a listener. */
  async notify(pluginId: string, eventName: string, data: object, retain = false) {
    const heard = this.listeners.filter((listener) => listener.pluginId === pluginId && listener.eventName === eventName)
    if (!heard.length && retain) this.retained.push({ pluginId, eventName, data })
    for (const { callbackId } of heard)
      await this.reply({ callbackId, pluginId, methodName: 'addListener' }, { success: true, save: true, data })
  }

  private async reply({ callbackId, pluginId, methodName }: Pick<Call, 'callbackId' | 'pluginId' | 'methodName'>, answer: object) {
    await this.evaluate(`window.Capacitor?.fromNative(${JSON.stringify({ save: false, callbackId, pluginId, methodName, ...answer })})`)
  }

  /** Runs a script without `page.evaluate`, which would count as a tap of the user: file choosers need a tap. */
  private async evaluate(expression: string) {
    await (await this.session).send('Runtime.evaluate', { expression, userGesture: false }).catch(() => undefined)
  }

  async previewSize(picture: string): Promise<number> {
    const order = { expression: `(${sizeOfJpeg})('${picture}')`, awaitPromise: true, returnByValue: true }
    return (await (await this.session).send('Runtime.evaluate', order)).result.value
  }

  /** Returns true if the phone is answering no call, and has answered none for half a second. */
  isQuiet = () => !this.running && Date.now() - this.lastCallAt > 500

  private async receive(call: Call) {
    if (this.options.silent?.includes(call.pluginId)) return
    this.running++
    await this.answer(call).finally(() => this.running--)
    this.lastCallAt = Date.now()
  }

  private async answer(call: Call) {
    const { pluginId, methodName, options } = call
    const name = `${pluginId}.${methodName}`
    this.calls.push(name)
    if (methodName === 'addListener') return this.listen(call)
    if (methodName === 'removeListener') {
      const place = this.listeners.findIndex(({ callbackId }) => callbackId === options.callbackId)
      if (place >= 0) this.listeners.splice(place, 1)
      return
    }
    try {
      const accident = this.accident?.(name, options)
      if (accident === 'ends before') return await this.kill()
      if (accident === 'fails') throw new Refusal(`${methodName}: disk I/O error`)
      const data = await this.carryOut(name, options)
      if (accident === 'ends after') return await this.kill()
      await this.reply(call, { success: true, data })
    } catch (error) {
      const { message, code } = error as Refusal
      await this.reply(call, { success: false, error: { message, code } })
    }
  }

  private async listen({ page, callbackId, pluginId, options }: Call) {
    const eventName = options.eventName as string
    this.listeners.push({ page, pluginId, eventName, callbackId })
    const waiting = this.retained.filter((event) => event.pluginId === pluginId && event.eventName === eventName)
    for (const event of waiting) {
      this.retained.splice(this.retained.indexOf(event), 1)
      await this.notify(pluginId, eventName, event.data)
    }
  }

  private async useFiles(method: string, options: FileOptions): Promise<unknown> {
    const { path, directory } = options
    if (method !== 'getUri' && this.files.isShared(path, directory)) await this.permissions.needFiles(!directory)
    return this.files.call(method, options)
  }

  private carryOut(name: string, options: object): unknown {
    const [plugin, method] = name.split('.')
    if (this.options.broken?.includes(plugin)) throw new Refusal('java.lang.NullPointerException')
    if (plugin === 'CapacitorSQLite') return this.database.call(method, options as never)
    if (plugin === 'Filesystem' && !/Permissions$/.test(method)) return this.useFiles(method, options as FileOptions)
    if (this.answers[name]) return this.answers[name](options as never)
    this.errors.push(`${name} is not played`)
    throw new Refusal(`${name} is not played`)
  }
}

/** Returns the size in bytes of a picture as JPEG. Runs in the page. */
async function sizeOfJpeg(picture: string): Promise<number> {
  const image = new Image()
  image.src = picture
  await image.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height })
  canvas.getContext('2d')!.drawImage(image, 0, 0)
  return new Promise((resolve) => canvas.toBlob((jpeg) => resolve(jpeg!.size), 'image/jpeg', 0.9))
}
