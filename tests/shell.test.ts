import type { Page } from '@playwright/test'
import { expect, test } from './support'

/** Puts a phone's bridge on the window, as the packages do, with plugins that answer like a phone's. */
async function enterShell(page: Page) {
  // Playwright runs this function in the page before the page's own scripts, so the app finds the
  // bridge when it starts. The function is sent as text and can't use anything declared outside
  // it.
  await page.addInitScript(() => {
    interface HttpCall { url: string; method: string; headers: Record<string, string>; data?: unknown; dataType?: string; responseType: string }
    interface Part { key: string; value: string; type: string; contentType: string; fileName: string }
    const fromBase64 = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))
    const toFormData = (parts: Part[]) => {
      const form = new FormData()
      for (const { key, value, type, contentType, fileName } of parts) {
        if (type === 'string') form.append(key, value)
        else form.append(key, new File([fromBase64(value)], fileName, { type: contentType }))
      }
      return form
    }
    const answers: Record<string, (options: never) => unknown> = {
      'App.getInfo': () => ({ name: 'Corvane', version: '9.9.9', build: '9909' }),
      'Device.getInfo': () => ({ platform: 'android', osVersion: '14', manufacturer: 'Maker', model: 'M1', androidSDKVersion: 34 }),
      'Device.getId': () => ({ identifier: 'device-of-the-phone' }),
      'Network.getStatus': () => ({ connected: true, connectionType: 'cellular' }),
      async 'CapacitorHttp.request'({ url, method, headers, data, dataType, responseType }: HttpCall) {
        const isForm = dataType === 'formData'
        const body = isForm ? toFormData(data as Part[]) : data as string
        // For a form the given headers are left out, because the browser has to write the content
        // type with the boundary of the parts itself. With `manual`, a redirect is reported
        // instead of followed.
        const answer = await fetch(url, { method, body, headers: isForm ? {} : headers, redirect: 'manual' })
        // Only a browser hides what a redirect says.
        if (answer.type === 'opaqueredirect') return { status: 302, data: '' }
        if (answer.headers.get('content-type')?.includes('json')) return { status: answer.status, data: await answer.json() }
        if (responseType === 'text') return { status: answer.status, data: await answer.text() }
        // Content that is neither JSON nor wanted as text goes back as base64, since the bridge
        // passes on strings and not bytes.
        return { status: answer.status, data: btoa(String.fromCharCode(...new Uint8Array(await answer.arrayBuffer()))) }
      },
    }
    const names = ['App', 'Device', 'Network', 'SplashScreen', 'PushNotifications', 'CapacitorHttp']
    const listeners: Record<string, (event: unknown) => void> = {}
    // 'App.getInfo' contributes 'getInfo'. The added names have no entry in the table.
    const methods = Object.keys(answers).map((name) => name.split('.')[1]).concat('hide', 'requestPermissions', 'register', 'exitApp')
    // Each plugin lists the methods of all plugins, which is more than it answers.
    const headers = names.map((name) => ({
      name,
      methods: [...methods.map((method) => ({ name: method, rtype: 'promise' })), { name: 'addListener', rtype: 'callback' }],
    }))
    Object.assign(window, {
      androidBridge: {},
      listeners,
      Capacitor: {
        PluginHeaders: headers,
        getPlatform: () => 'android',
        isNativePlatform: () => true,
        isPluginAvailable: (name: string) => names.includes(name),
        // A method without an entry, such as `hide`, resolves to an empty object instead of
        // failing.
        nativePromise: async (plugin: string, method: string, options: never) => answers[`${plugin}.${method}`]?.(options) ?? {},
        nativeCallback: async (plugin: string, _method: string, { eventName }: { eventName: string }, listener: (event: unknown) => void) => {
          // Kept under a name such as 'App.backButton', so the test can raise the event itself.
          listeners[`${plugin}.${eventName}`] = listener
          return '1'
        },
      },
    })
  })
}

test('inside a phone the platform serves: it is asked for privacy once, for facts, and for every request', async ({ app, page }) => {
  await enterShell(page)
  await page.goto(app.server)
  await page.getByRole('button', { name: '同意', exact: true }).click()
  await expect(page.locator('#splash')).toHaveCount(0)
  // `window.phone`, through which the sign-in tests play leaving and returning, must not exist
  // inside the shell.
  expect(await page.evaluate(() => 'phone' in window)).toBe(false)

  await app.login()
  await expect.poll(async () => (await app.requests('/sec/device/terminal/record')).length).toBe(1)
  const [record] = await app.requests('/sec/device/terminal/record')
  // `systemInfo` arrives as JSON text. 'Android 14' is put together from the platform and the
  // version that the bridge reports.
  expect(JSON.parse(record.body.systemInfo as string)).toMatchObject({
    platform: 'android', system: 'Android 14', deviceId: 'device-of-the-phone', appVersion: '9.9.9',
  })

  await app.login('13800000001', '/#/tests/pages/device/services')
  const answerOf = async (service: string) => {
    await app.top.getByRole('button', { name: service, exact: true }).click()
    await expect(app.top.getByTestId('result')).not.toBeEmpty()
    return JSON.parse(await app.top.getByTestId('result').innerText())
  }
  expect(await answerOf('network')).toBe('cellular')
  expect(await answerOf('expired')).toMatchObject({ statusCode: 302 })
  // Must be registered before the tap that opens the file chooser.
  page.once('filechooser', (chooser) => chooser.setFiles({ name: '记录.txt', mimeType: 'text/plain', buffer: Buffer.from('三幢漏水') }))
  // The Chinese text shows that the file's bytes survive the way through base64 and the form.
  expect(await answerOf('upload')).toEqual([200, '三幢漏水'])

  await page.evaluate(() => (window as unknown as { listeners: Record<string, (event: object) => void> }).listeners['App.backButton']({}))
  await expect(page).toHaveURL(/tabbar/)
})
