/*
 * Runs the packaged app on a simulated phone and checks what the page and the phone's native
 * plugins exchange. A test installs the app, logs in, sets the state of `phone` that a plugin will
 * report, acts on the page, and then compares the page's text or address, or what is left on the
 * phone. State has to be set before the action that reads it. `answerOf` is the shortcut for tests
 * that use the services page, which prints a service's answer as JSON.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { photosOfCamera } from './phoneFiles'
import { type PackagedApp, expect, test } from './support'

const services = '/tests/pages/device/services'

/**
 * Presses the button that bears the service's name and waits for text, since the answer arrives
 * later than the click. An answer of null is printed as the word null, so it counts as text and is
 * parsed back to null.
 */
async function answerOf(app: PackagedApp, service: string) {
  await app.top.getByRole('button', { name: service, exact: true }).click()
  await expect(app.top.getByTestId('result')).not.toBeEmpty()
  return JSON.parse(await app.top.getByTestId('result').innerText())
}

test('position, scanner, clipboard, photos, WeChat and the back key use the native plugins', async ({ install }) => {
  const app = await install()
  const { phone } = app
  await app.login()
  await app.showsHome()
  await app.open(services)
  phone.scan = 'A-1'
  expect(await answerOf(app, 'scan')).toBe('A-1')
  phone.scan = null
  expect(await answerOf(app, 'scan')).toBeNull()
  // The answer itself is dropped: only the phone's clipboard shows whether the text has left the
  // page.
  await answerOf(app, 'copy')
  expect(phone.clipboard).toBe('复制的内容')
  expect(await answerOf(app, 'network')).toBe('wifi')
  expect(await answerOf(app, 'expired')).toMatchObject({ statusCode: 302 })
  expect((await answerOf(app, 'position')).address).toMatchObject({ city: '杭州市' })
  expect((await answerOf(app, 'photoSizes'))[1]).toEqual({ width: 1098, height: 774 })
  expect(await answerOf(app, 'wechat')).toMatchObject({ code: 'known' })
  // Changed between two calls on the same open page, so the second answer must follow the phone's
  // present state, not the first answer. The failure comes back as data with its errCode.
  phone.hasWechat = false
  expect(await answerOf(app, 'wechat')).toMatchObject({ failure: { errCode: -1002 } })
  await phone.pressBack()
  await app.showsHome()
  // Checked last to cover all calls above. A call without a simulated answer is recorded here even
  // if the page has caught its refusal.
  expect(phone.errors).toEqual([])
})

test('an invitation that the user has copied elsewhere opens when the app starts', async ({ install }) => {
  const app = await install()
  app.phone.clipboard = '邀请您参与小区活动vexa//G001'
  await app.login()
  await expect(app.page).toHaveURL(/goodsCode=G10001/)
  // With the clipboard emptied, a later start can't find the same invitation again.
  expect(app.phone.clipboard).toBe('')
})

test("a package that knows only the backend's address uploads and downloads files", async ({ install }) => {
  const app = await install({ build: 'plain' })
  await app.login()
  await app.showsHome()
  await app.open(services)
  // The handler must be in place before `answerOf` clicks, because the service answers only after
  // a file has been chosen. The text in the answer is the file's content, so it has gone up and
  // come back.
  app.page.once('filechooser', (chooser) => chooser.setFiles({ name: '记录.txt', mimeType: 'text/plain', buffer: Buffer.from('三幢漏水') }))
  expect(await answerOf(app, 'upload')).toEqual([200, '三幢漏水'])
})

for (const ios of [false, true]) {
  test(`the scanner reads a code on ${ios ? 'an iPhone' : 'Android'}`, async ({ install }) => {
    const app = await install({ ios })
    await app.login()
    await app.showsHome()
    app.phone.scan = 'S001'
    await app.top.getByLabel('扫一扫').click()
    await expect(app.page).toHaveURL(/subjectCode=S001/)
  })
}

test("a photo taken with the system's camera leaves no file on the phone", async ({ install }) => {
  const app = await install()
  await app.login()
  await app.showsHome()
  await app.open(services)
  expect(await answerOf(app, 'camera')).toEqual({ width: 1098, height: 774 })
  // Proves that the photo came from the plugin and not from a file chooser of the web view.
  expect(app.phone.calls).toContain('Camera.getPhoto')
  // Polled because the page may show its answer before the file is deleted.
  await expect.poll(() => app.phone.files.names(photosOfCamera)).toEqual([])
})

/**
 * The pair in `urlParams` is written with a colon: code:LC1001 must end up as code=LC1001 in the
 * address.
 */
const link = { url: '/pages/workspace/process/process', urlType: 'navigateTo', urlParams: 'code:LC1001' }
for (const [form, data] of [
  ['separate fields', link],
  ['a single text, as Firebase sends records', { payload: JSON.stringify(link) }],
] as const) {
  test(`a tapped notification opens its page if its data arrive as ${form}`, async ({ install }) => {
    const app = await install()
    // The notification has started the app: PushNotificationsPlugin.java keeps it until the app adds a listener.
    await app.phone.notify(
      'PushNotifications',
      'pushNotificationActionPerformed',
      { actionId: 'tap', notification: { id: '0:17', data } },
      true,
    )
    // The tap on the notification comes before the login, yet its page has to open after it.
    await app.login()
    await expect(app.page).toHaveURL(/code=LC1001/)
  })
}

test('a logout removes the notifications and the number on the icon', async ({ install }) => {
  const app = await install()
  const { phone } = app
  phone.notifications = 2
  await app.login()
  await app.showsHome()
  // The badge must have risen first, otherwise the zero at the end would prove nothing.
  await expect.poll(() => phone.badge).toBeGreaterThan(0)
  await app.open('/pages/user/system/setting')
  await app.tap('退出当前账号')
  await expect(app.page.getByPlaceholder('密码')).toBeVisible()
  await expect.poll(() => [phone.notifications, phone.badge]).toEqual([0, 0])
})

test('documents can be chosen even if the user takes long to answer the permission question', async ({ install }) => {
  const app = await install({ android: 10 })
  await app.login()
  await app.showsHome()
  await app.open('/pages/workspace/process/process?code=LC1001')
  await app.tap('开启编辑')
  // A web view opens no file chooser later than five seconds after a tap. Locators also count as a tap, so the test
  // waits without them.
  app.phone.hesitates = 8000
  // Starts listening before the clicks and is awaited after them, so the event can't be missed.
  const chooser = app.page.waitForEvent('filechooser')
  await app.top.locator('.stage-node').first().getByLabel('上传文件').click()
  // Nine seconds outlast both the eight seconds of hesitation and the five for which the tap on
  // the upload button counts. The chooser therefore depends on the fresh tap below.
  await wait(9000)
  await app.page.getByRole('button', { name: '选择文件', exact: true }).click()
  await chooser
})

test('a hardware key of a terminal reaches the page', async ({ install }) => {
  const app = await install()
  await app.login()
  await app.showsHome()
  await app.open(services)
  // The event goes straight to the window and isn't kept for later listeners, so the page has to
  // be open already.
  await app.phone.pressKey(134)
  await expect(app.top.getByTestId('key')).toHaveText('134')
})

test("an iPhone doesn't take an earlier call for the one whose response got lost", async ({ install }) => {
  const app = await install({ ios: true })
  const { page, phone } = app
  // Owners may be called at certain hours only.
  await page.clock.install({ time: new Date().setHours(10, 15) })
  await app.login()
  await app.showsHome()
  await page.evaluate(() => localStorage.setItem('corvane:voice_syh_caller', '"13800000001"'))
  // Makes and confirms a call to the same owner each time, so the second record resembles the
  // first.
  const save = async () => {
    await app.open('/pages/workspace/voice/call/index?voterCode=VS1201-C303100016&projectKey=VS1201')
    await app.top
      .getByRole('button', { name: /^拨打1/ })
      .first()
      .click()
    await app.top.getByText('拨打中，注意接听...').waitFor()
    await app.tap('确定')
    await app.top.getByRole('dialog').getByRole('button').last().click()
  }
  await save()
  await expect(page.getByText('保存成功')).toBeVisible()
  await app.showsHome()
  // Only the request that saves the call fails; for other calls the function returns undefined and
  // they go through. The failure is raised before the request is carried out, so the server holds
  // just the first call.
  phone.accident = (_call, { url }) => (String(url).endsWith('/modifyCallVisitInfo.do') ? 'fails' : undefined)
  await save()
  await app.saidUnanswered()
  await expect(app.title).toHaveText('拨打')
})
