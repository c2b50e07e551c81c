// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { playPackage, refusal } from './testing/playPackage'

// Later tests wait on real timers, such as the bare setTimeout in the share test, so fake ones
// must not outlive their test. Stubbed globals and mocked modules are not undone here: a test that
// uses them cleans up by itself.
afterEach(() => {
  vi.unstubAllEnvs()
  vi.useRealTimers()
})

/**
 * Imports the toast module at the time of the call, so that it reads the instance which the code
 * under test uses at that moment. Gives undefined while no toast is shown.
 */
const shownText = async () => (await import('@/runtime/toast')).shownToast.value?.text

test.each([
  ['missing', {}],
  ['broken', { 'App.getInfo': refusal('broken'), 'Device.getInfo': refusal('broken'), 'Device.getId': refusal('broken') }],
])('a package whose plugins are %s starts all the same, with a lasting device id', async (_name, plugins) => {
  playPackage(plugins, 'ios')
  await (await import('./start')).startDevice()
  const { systemInfo } = await import('./system')
  expect(systemInfo()).toMatchObject({ platform: 'ios', appVersion: expect.stringMatching(/^\d+\.\d+\.\d+$/) })
  // Neither case yields an id from the phone, so `ownDeviceId` falls through to `randomId()` and
  // stores the result.
  expect(systemInfo().deviceId).toMatch(/^[\da-f]{32}$/)
  // Called without an argument, `ownDeviceId` finds the stored id. Had the start not stored it, a
  // second random id would come back and differ.
  expect((await import('./ownDeviceId')).ownDeviceId()).toBe(systemInfo().deviceId)
})

// `privacyAgreed` returns true at once on any platform but Android, so this test needs the package
// to be played as Android, although it passes no platform.
test('before the user has agreed, the app neither reads the id of the phone nor starts WeChat', async () => {
  vi.stubEnv('VITE_WECHAT_APP_ID', 'wx1')
  const calls = playPackage({
    'Device.getId': () => ({ identifier: 'phone-1' }),
    'CapacitorWechat.initialize': () => undefined,
    'CapacitorWechat.isInstalled': () => ({ installed: true }),
  })
  // Takes over the `resolve` of the prompt's promise, so that the test decides when the user
  // answers. Until the prompt is shown, calling it does nothing.
  let agree: (answer: boolean) => void = () => undefined
  vi.doMock('./views/showPrivacyPrompt', () => ({
    showPrivacyPrompt: () =>
      new Promise((resolve) => {
        agree = resolve
      }),
  }))
  const started = (await import('./start')).startDevice()
  // `askForPrivacy` closes the splash screen before it loads the prompt, so this call marks the
  // moment when the start is held up by the question.
  await vi.waitFor(() => expect(calls).toContain('SplashScreen.hide'))
  expect(calls.filter((call) => /getId|Wechat/.test(call))).toEqual([])
  agree(true)
  await started
  const { deviceId, wechatInstalled } = (await import('./deviceFacts')).deviceFacts()
  expect([deviceId, wechatInstalled]).toEqual(['phone-1', true])
})

// The first two rows leave `data` out of the plugin's answer altogether, which must give
// 'unreadable' and not ''. In the last row the plugin puts an error text of its own into `data`;
// the content length of 0 shows that the body was empty, so that text must not reach the caller.
test.each([
  ["a gateway's page in GBK, whose text the phone omits, is no empty body", 200, {}, 'unreadable'],
  ['the status of such a page is kept', 502, {}, 'unreadable'],
  [
    'an empty body labelled as JSON is empty',
    200,
    { data: 'The data is not in the correct format.', headers: { 'content-length': '0' } },
    '',
  ],
])('an iPhone: %s', async (_what, status, answer, data) => {
  // `answer` is spread last, so its headers replace the empty default.
  playPackage({ 'CapacitorHttp.request': () => ({ status, headers: {}, ...answer }) }, 'ios')
  const { httpRequest } = await import('./http')
  expect(await httpRequest({ url: 'https://api.example.com/poll/list', method: 'GET' })).toEqual({ statusCode: status, data })
})

// The method alone doesn't separate a save from a load: the first and the last row are both POST,
// but the last one also passes an abort signal and may be repeated.
test.each([
  ['a save on Android goes through the plugin that never repeats a request', 'POST', { name: '沈嘉宁' }, 'HttpOnce.request'],
  ['so does a change without a body', 'POST', undefined, 'HttpOnce.request'],
  ['a load may be repeated', 'GET', undefined, 'CapacitorHttp.request'],
  ['so may a load by POST', 'POST', { pageNo: 1 }, 'CapacitorHttp.request', new AbortController().signal],
] as const)('%s', async (_what, method, body, plugin, signal?: AbortSignal) => {
  // Both plugins give the same answer, so the recorded call is the one sign of which way the
  // request took.
  const answer = () => ({ status: 200, headers: {}, data: { code: '0000' } })
  const calls = playPackage({ 'CapacitorHttp.request': answer, 'HttpOnce.request': answer })
  const { httpRequest } = await import('./http')
  await httpRequest({ url: 'https://api.example.com/poll', method, body, signal })
  // Compares the whole list, so a second request through either plugin would fail the test too.
  expect(calls).toEqual([plugin])
})

const camera = 'android.permission.CAMERA'
const files = 'android.permission.READ_EXTERNAL_STORAGE'
// A refusal for ever outweighs a plain one: 'prompt' for the camera with 'denied' for the files
// gives -1, not 0. In the fourth row both plugins would say 'denied', yet the answer is 1, because
// the requested permission belongs to neither. In the last row no location plugin is played, and
// that counts as granted. `requestPermission` turns a rejection into 0, so the missing plugin has
// to be dealt with before that point.
test.each([
  ['all granted', 'granted', 'granted', [camera, files], 1],
  ['a permission refused', 'prompt-with-rationale', 'granted', [camera, files], 0],
  ['a permission refused for ever', 'prompt', 'denied', [camera, files], -1],
  ['a permission that no plugin requests', 'denied', 'denied', ['android.permission.CALL_PHONE'], 1],
  ['a missing plugin: the feature itself will fail', 'granted', 'granted', [camera, 'android.permission.ACCESS_FINE_LOCATION'], 1],
])('permissions: %s', async (_name, cameraState, filesState, names, answer) => {
  playPackage({
    'Camera.requestPermissions': () => ({ camera: cameraState }),
    'Filesystem.requestPermissions': () => ({ publicStorage: filesState }),
  })
  const { requestPermission } = await import('./permissions')
  expect(await requestPermission(names.join())).toBe(answer)
})

test('there is no database if its plugin is missing, or if the database never opens', async () => {
  playPackage({})
  expect((await import('./database')).$db).toBeNull()
  playPackage({ 'CapacitorSQLite.createConnection': refusal('CapacitorSQLitePlugin: null') })
  // Keeps the module object instead of taking `$db` out of it. `$db` changes to null after the
  // failed opening, and a destructured copy would still hold the old value.
  const database = await import('./database')
  await expect(database.$db!.openSqlite()).rejects.toThrow('null')
  expect(database.$db).toBeNull()
})

test('a page is told if the network goes while the page opens', async () => {
  vi.useFakeTimers()
  let change: (status: object) => void = () => undefined
  // Keeps the callback that the app hands to the plugin, so that the test can play reports of the
  // phone through `change`.
  const calls = playPackage({ 'Network.addListener': (_event: unknown, tell: typeof change) => void (change = tell) })
  const { onNetworkChange } = await import('./network')
  const heard: string[] = []
  const leave = onNetworkChange(() => heard.push('the page before'))
  // Until the listener has reached the plugin, `change` is still the empty function, and a report
  // would be lost.
  await vi.waitFor(() => expect(calls).toEqual(['Network.addListener']))
  onNetworkChange(({ networkType }) => heard.push(networkType))
  change({ connected: false, connectionType: 'none' })
  // The loss of the network gets a second of fake time before it is expected in `heard`. The
  // return of wifi below is expected without any wait.
  await vi.advanceTimersByTimeAsync(1000)
  leave()
  change({ connected: true, connectionType: 'wifi' })
  expect(heard).toEqual(['the page before', 'none', 'wifi'])
})

test('a repeated report of the same network is no change, even if the app has requested the state meanwhile', async () => {
  vi.useFakeTimers()
  const wifi = { connected: true, connectionType: 'wifi' }
  const none = { connected: false, connectionType: 'none' }
  // A network that is there but not connected. Between 'none' and 'wifi' it must not add an entry
  // of its own.
  const uncheckedWifi = { connected: false, connectionType: 'wifi' }
  let state = wifi
  let report: (status: object) => void = () => undefined
  playPackage({
    'Network.addListener': (_event: unknown, tell: typeof report) => void (report = tell),
    'Network.getStatus': () => state,
  })
  const { networkType, onNetworkChange } = await import('./network')
  const heard: string[] = []
  onNetworkChange((status) => heard.push(status.networkType))
  await networkType()
  report(wifi)
  // The app learns of the loss by its own request before the phone reports it. That request must
  // not use up the change: otherwise the first 'none' in the loop would pass for a repetition, and
  // the page would never hear of it.
  state = none
  await networkType()
  for (const status of [none, none, uncheckedWifi, wifi]) {
    state = status
    report(status)
    await vi.advanceTimersByTimeAsync(1000)
  }
  // Of the reports wifi, none, none, unchecked wifi and wifi, two are changes. The first wifi
  // matches the state already known, and the second 'none' repeats the one before.
  expect(heard).toEqual(['none', 'wifi'])
})

// A reported loss is passed on only if it proves true. `stateThen` is what the phone answers when
// asked afterwards: with 'wifi' nothing has changed, and with 'cellular' the page hears of the new
// network without a 'none' before it. In the second row the phone would still answer 'none', but
// the new report of wifi settles the matter.
test.each([
  ['Android lifts its block of the app without a report', 'wifi', false, []],
  ['the network comes back at once', 'none', true, []],
  ['the phone changes to mobile data at once', 'cellular', false, ['cellular']],
])('after a report that the network is lost, %s', async (_what, stateThen, isReportedAgain, told) => {
  vi.useFakeTimers()
  const statusOf = (connectionType: string) => ({ connected: connectionType !== 'none', connectionType })
  let state = 'wifi'
  let report: (status: object) => void = () => undefined
  playPackage({
    'Network.addListener': (_event: unknown, tell: typeof report) => void (report = tell),
    'Network.getStatus': () => statusOf(state),
  })
  const { networkType, onNetworkChange } = await import('./network')
  const heard: string[] = []
  onNetworkChange((status) => heard.push(status.networkType))
  // Makes wifi the known state, against which the reports below are compared.
  await networkType()
  state = stateThen
  report(statusOf('none'))
  // Comes before any fake time has passed, so the loss is still waiting to be passed on.
  if (isReportedAgain) report(statusOf('wifi'))
  await vi.advanceTimersByTimeAsync(1000)
  expect(heard).toEqual(told)
})

test('the clipboard is read once after each start and each return to the app', async () => {
  const calls = playPackage({ 'Clipboard.read': () => ({ value: '口令' }) }, 'ios')
  const { readClipboard } = await import('./clipboard')
  const { setAppInFront } = await import('@/runtime')
  // The second reading gives '' although the clipboard still holds the text, so a page can't
  // handle the same text twice.
  expect([await readClipboard(), await readClipboard()]).toEqual(['口令', ''])
  setAppInFront(false)
  setAppInFront(true)
  expect([await readClipboard(), await readClipboard()]).toEqual(['口令', ''])
  // Four readings by the app led to two calls of the plugin, one for each time in front.
  expect(calls).toHaveLength(2)
})

test.each([
  ['Android, which hides the text until the window has the focus, is asked', 'android', '口令'],
  ['an iPhone, which would ask the user again, is not asked', 'ios', ''],
])('a clipboard that seems empty: %s once more', async (_what, platform, text) => {
  vi.useFakeTimers()
  let readings = 0
  // The first call fails as an empty clipboard does, and later calls succeed. The text therefore
  // arrives only if the app asks again.
  const read = () => (readings++ ? { value: '口令' } : refusal('There is no data on the clipboard')())
  playPackage({ 'Clipboard.read': read }, platform)
  // Not awaited here: a second attempt that waits for a timer could not come before the fake time
  // is moved on below.
  const answer = (await import('./clipboard')).readClipboard()
  await vi.advanceTimersByTimeAsync(500)
  expect(await answer).toBe(text)
})

test('the app registers for push only if push is set up: otherwise registering would end the process', async () => {
  const plugins = {
    'PushNotifications.requestPermissions': () => ({ receive: 'granted' }),
    'PushNotifications.register': () => undefined,
    'PushNotifications.addListener': (event: unknown, tell: (event: unknown) => void) => {
      // Tells the token in a later task. The callback in `pushClientId` uses `end`, which is
      // declared after both `addListener` calls, so a token told during the call would come too
      // early.
      if (event === 'registration') setTimeout(() => tell({ value: 'token-1' }))
      return { remove: () => undefined }
    },
  }
  const calls = playPackage(plugins)
  expect(await (await import('./push')).pushClientId()).toBe('')
  // Without push the user isn't even asked for the permission: the function returns before it
  // touches the plugin.
  expect(calls).toEqual([])
  vi.stubEnv('VITE_PUSH', 'on')
  playPackage(plugins)
  expect(await (await import('./push')).pushClientId()).toBe('token-1')
})

const link = { url: '/pages/a', urlType: 'navigateTo' }
// `readPayload` parses a payload sent as text and returns a record as it is. If there is no
// `payload` field, it takes the whole data, so all three rows end in the same link.
test.each([
  ['as text', { payload: JSON.stringify(link) }],
  ['as a record', { payload: link }],
  ['as fields', link],
])('the link of a tapped notification is read if sent %s', async (_name, data) => {
  playPackage({
    'PushNotifications.addListener': (event: string, tell: (event: unknown) => void) => {
      // Answers at once, and only the listener for taps. The listener for received messages stays
      // silent, so the first message to resolve the promise is of type 'click'.
      if (event === 'pushNotificationActionPerformed') tell({ notification: { data } })
      return { remove: () => undefined }
    },
  })
  const message = await new Promise((resolve) => void import('./push').then(({ onPushMessage }) => onPushMessage(resolve)))
  expect(message).toMatchObject({ type: 'click', data: { payload: link } })
})

// The plugin's message is passed on as `errMsg`, while the code becomes a number: '-2' turns into
// -2, and a cancelled Apple sign-in into 1001. A missing WeChat brings no code, so -1002 has to
// come from the failure itself.
test.each([
  ['WeChat is missing', 'signInWithWechat', 'CapacitorWechat.auth', 'WeChat is not installed on this device.', undefined, -1002],
  ['WeChat refuses', 'signInWithWechat', 'CapacitorWechat.auth', 'User cancelled', '-2', -2],
  ['the user cancels at Apple', 'signInWithApple', 'AppleSignIn.signIn', 'cancelled', 'SIGN_IN_CANCELED', 1001],
] as const)('signing in, %s', async (_name, signIn, method, message, code, errCode) => {
  vi.stubEnv('VITE_WECHAT_APP_ID', 'wx1')
  playPackage({ [method]: refusal(message, code) })
  await expect((await import('./signIn'))[signIn]()).rejects.toEqual({ errCode, errMsg: message })
})

test('a share from which the user sent nothing reports no failure after a newer share has replaced it', async () => {
  vi.stubEnv('VITE_WECHAT_APP_ID', 'wx1')
  let supersede: ((failure: Error) => void) | undefined
  // The first share stays open and leaves its `reject` in `supersede`. The second call rejects the
  // first with that error and then succeeds itself.
  playPackage({
    'CapacitorWechat.share': () => {
      supersede?.(new Error('Request superseded by new request'))
      return supersede ? undefined : new Promise((_resolve, reject) => (supersede = reject))
    },
  })
  const { shareText } = await import('./share')
  const ended = vi.fn()
  // Both outcomes lead to `ended`, so the check below covers a false success as well as a failure.
  shareText('first').then(ended, ended)
  // The first share must have reached the plugin before the second starts, or there would be
  // nothing to replace.
  await vi.waitFor(() => expect(supersede).toBeDefined())
  expect(await shareText('second')).toEqual({ errMsg: 'share:ok' })
  // Lets the promise callbacks that are already due run first. Without this pause the check could
  // pass merely because it came too early.
  await new Promise((resolve) => setTimeout(resolve))
  expect(ended).not.toHaveBeenCalled()
})

test('a phone that tells no id keeps the id that it told before', async () => {
  playPackage({})
  const { ownDeviceId } = await import('./ownDeviceId')
  expect([ownDeviceId('phone-1'), ownDeviceId()]).toEqual(['phone-1', 'phone-1'])
})

test('on a phone without an app store the search for a newer version fails without an English text', async () => {
  playPackage({ 'AppUpdate.getAppUpdateInfo': refusal('GooglePlayServices are not available.') })
  // The search still rejects, but with an empty message, so a caller that shows the message can't
  // show the plugin's own wording.
  await expect((await import('./upgrade')).offerUpgrade()).rejects.toHaveProperty('message', '')
})

test('a tap on a feature whose plugin is missing shows a toast', async () => {
  playPackage({})
  const { toast } = await import('@/runtime')
  // Plays a page that reports the failure with a toast of its own. The text about the unsupported
  // feature has to win over it.
  await (await import('./scan')).scanCode().catch(() => toast('扫码失败'))
  await vi.waitFor(async () => expect(await shownText()).toBe('当前设备不支持此功能'))
})

// Two files are to be removed: the photo that the camera left on the phone, and the copy that is
// written to the cache because the album plugin needs a file and the app holds a blob address. An
// album that exists already is no failure.
test("the phone's own copy of a camera photo is removed, and a saved photo goes to the app's album", async () => {
  vi.stubGlobal('fetch', async () => ({ blob: async () => new Blob(['photo']) }))
  URL.createObjectURL = () => 'blob:photo'
  const removed: string[] = []
  const saved = vi.fn()
  playPackage({
    'Camera.getPhoto': () => ({ path: 'file:///Pictures/JPEG_1.jpg', webPath: 'https://localhost/JPEG_1.jpg', format: 'jpeg' }),
    'Filesystem.writeFile': () => ({ uri: 'file:///cache/copy.jpg' }),
    'Filesystem.deleteFile': ({ path }: { path: string }) => void removed.push(path),
    'Media.getAlbumsPath': () => ({ path: '/albums' }),
    'Media.createAlbum': refusal('Album already exists'),
    'Media.savePhoto': saved,
  })
  const [photo] = await (await import('./camera')).shootWithSystemCamera()
  expect(photo).toMatchObject({ name: 'JPEG_1.jpg', path: 'blob:photo' })
  await (await import('./album')).saveToAlbum(photo!.path)
  expect(saved.mock.calls[0][0]).toMatchObject({
    path: 'file:///cache/copy.jpg',
    albumIdentifier: '/albums/Corvane',
    fileName: expect.stringMatching(/^IMG_\d+$/),
  })
  // The removals may end after the functions have returned, so the test waits for them.
  await vi.waitFor(() => expect(removed).toEqual(['file:///Pictures/JPEG_1.jpg', 'file:///cache/copy.jpg']))
  vi.unstubAllGlobals()
})

test('the copies of all chosen photos are removed from the phone, also beyond the limit', async () => {
  vi.stubGlobal('fetch', async () => ({ blob: async () => new Blob(['photo']) }))
  URL.createObjectURL = () => 'blob:photo'
  const removed: string[] = []
  playPackage({
    'Camera.pickImages': () => ({
      photos: [1, 2, 3].map((number) => ({
        path: `file:///cache/${number}.jpg`,
        webPath: `https://localhost/${number}.jpg`,
        format: 'jpeg',
      })),
    }),
    'Filesystem.deleteFile': ({ path }: { path: string }) => void removed.push(path),
  })
  // The phone returns three photos for a limit of one. Two come back, one more than the limit, and
  // the third is dropped, but its file must go as well.
  const photos = await (await import('./album')).chooseFromAlbumFiles({ count: 1 })
  expect(photos.map(({ name }) => name)).toEqual(['1.jpg', '2.jpg'])
  // Sorted, because the order of the removals doesn't matter.
  await vi.waitFor(() => expect(removed.sort()).toEqual([1, 2, 3].map((number) => `file:///cache/${number}.jpg`)))
  vi.unstubAllGlobals()
})

test('the scan keys arrive by their Android numbers, the back key only from the page runtime', async () => {
  playPackage({})
  const heard: number[] = []
  const stop = (await import('./keys')).onHardwareKey(({ keyCode }) => heard.push(keyCode))
  // A plain event has no `keyCode`, so it is added by hand. Dispatching runs the listeners at
  // once, which is why `heard` can be checked without waiting.
  const press = (keyCode: number) => window.dispatchEvent(Object.assign(new Event('hardwarekey'), { keyCode }))
  press(4)
  press(303)
  stop()
  press(305)
  // 4 is Android's back key and is held back here, 303 is passed on, and 305 comes after `stop`.
  expect(heard).toEqual([303])
})

test('the file chooser asks for another tap if the last tap is too long ago', async () => {
  playPackage({})
  const ask = vi.fn(async () => 'closed')
  // Replaces `ask` and keeps the rest of the runtime. It affects later imports only, so './files'
  // must be imported after it.
  vi.doMock('@/runtime', async (load) => ({ ...(await load<object>()), ask }))
  Object.assign(navigator, { userActivation: { isActive: false } })
  // Plays a user who closes the chooser at once, so that `chooseFiles` can end.
  const click = vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    this.dispatchEvent(new Event('cancel'))
  })
  const { chooseFiles } = await import('./files')
  await chooseFiles()
  expect(click).not.toHaveBeenCalled()
  ask.mockResolvedValue('confirm')
  await chooseFiles()
  expect(click).toHaveBeenCalledOnce()
  vi.doUnmock('@/runtime')
})

test('a document whose download took long opens after another tap', async () => {
  const ask = vi.fn(async () => 'confirm')
  vi.doMock('@/runtime', async (load) => ({ ...(await load<object>()), ask }))
  vi.stubGlobal('fetch', async () => ({ blob: async () => new Blob(['%PDF'], { type: 'application/pdf' }) }))
  // Together with the next line this makes the test run as in a browser: './files' and what it
  // imports are loaded anew, with no package present and with the replaced `ask`.
  vi.resetModules()
  Reflect.deleteProperty(window, 'Capacitor')
  // The browser refuses the first window.
  const open = vi.spyOn(window, 'open').mockReturnValueOnce(null).mockReturnValue(window)
  Object.assign(navigator, { userActivation: { isActive: true } })
  const { openDocument } = await import('./files')
  await openDocument('blob:1', '公告.pdf')
  // The refused first window leads to one question and a second attempt. The next document opens
  // at the first attempt, so the windows rise to 3 while the questions stay at 1.
  expect([ask.mock.calls.length, open.mock.calls.length]).toEqual([1, 2])
  await openDocument('blob:1', '公告.pdf')
  expect([ask.mock.calls.length, open.mock.calls.length]).toEqual([1, 3])
  vi.unstubAllGlobals()
  vi.doUnmock('@/runtime')
})

test('in a package, services without an address of their own use the address of the backend', async () => {
  vi.stubEnv('VITE_API_URL', 'https://api.example.com/')
  vi.stubEnv('VITE_PREVIEW_URL', 'https://preview.example.com')
  playPackage({})
  const { settings } = await import('@/config/settings')
  expect([settings.uploadHost, settings.captchaScript, settings.previewHost, settings.privacyPolicy]).toEqual([
    'https://api.example.com',
    'https://api.example.com/captcha/slider.js',
    'https://preview.example.com',
    // A page opened from the package itself would replace the app.
    'https://api.example.com/static/agreements/privacy.html',
  ])
})

// All of these lead to the app's own host once a browser has read them: capitals are lowered,
// `%6c` is an "l", and a user name isn't part of the host. 'https:' followed by a single slash is
// resolved against the current page, whose host is localhost.
test.each(['https://LOCALHOST:443', 'https://%6cocalhost', 'https://user@localhost', 'https:', 'http://localhost'])(
  "a phone's document never opens as a page of the app: %s",
  async (host) => {
    playPackage({})
    const open = vi.spyOn(window, 'open').mockReturnValue(null)
    ;(await import('./webPages')).openInBrowser(`${host}/_capacitor_file_/storage/emulated/0/Documents/a.html`)
    // Compares hosts after parsing, as the browser would see them; a comparison of the texts would
    // miss these spellings. No window at all also satisfies the test.
    const hosts = open.mock.calls.map(([address]) => new URL(address!, 'https://localhost').hostname)
    expect(hosts).not.toContain('localhost')
  },
)
