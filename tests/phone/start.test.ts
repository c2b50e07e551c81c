/*
 * Starts the packaged app on a phone object under varying conditions and checks that it reaches
 * its home page or ends, as the conditions demand. The `install` fixture takes those conditions as
 * options: the build, the consent, and the plugins that are missing, broken or silent. A test then
 * drives the app through its page and reads what the phone recorded in `calls`, `errors` and
 * `ended`. The tests per plugin are generated from `pluginsOfPackage()` while the module loads, so
 * a new dependency with an Android plugin gets its own test without a change here.
 */
import { pluginsOfPackage } from './pluginHeaders'
import { expect, test } from './support'

test("a package that knows only the backend's address starts, asks for consent before it reads private data, and keeps running", async ({
  install,
}) => {
  const app = await install({ build: 'plain', privacyAgreed: false })
  const { phone, page } = app
  await phone.start()
  await expect(page.getByRole('button', { name: '同意', exact: true })).toBeVisible()
  expect(phone.splashShown).toBe(false)
  // The phone that the app simulates in a browser, `window.phone`, is missing in a package.
  expect(await page.evaluate(() => 'phone' in window)).toBe(false)
  // This has to stand before the click on the consent button. Afterwards the app may read the id,
  // and the recorded `deviceId` below shows that it does.
  expect(phone.calls).not.toContain('Device.getId')
  await page.getByRole('button', { name: '同意', exact: true }).click()

  await page.getByPlaceholder('手机号').fill('13800000001')
  await page.getByPlaceholder('密码').fill('abc12345')
  await app.top.getByRole('checkbox').click({ position: { x: 10, y: 10 } })
  await app.top.getByText('登 录').click()
  await app.showsHome()
  await app.allLoaded()
  const [{ body }] = await app.requests('/sec/device/terminal/record')
  // `systemInfo` is a JSON string inside the body, so it needs a parse of its own.
  expect(JSON.parse(body.systemInfo as string)).toMatchObject({
    platform: 'android',
    system: 'Android 14',
    deviceId: '1f2e3d4c5b6a7988',
    appVersion: '1.0',
  })
  // Without settings, the app calls neither plugin: push would end the process, and WeChat would refuse to start.
  expect(phone.calls).not.toContain('PushNotifications.register')
  expect(phone.calls).not.toContain('CapacitorWechat.initialize')
  expect(phone.ended).toBeUndefined()
  expect(phone.errors).toEqual([])

  // The second start has neither a click on the consent button nor a login, so the home page
  // appears only if both outlived the end of the process.
  await phone.kill()
  await phone.start()
  await app.showsHome()
})

test('a refused privacy prompt closes the app, which has read no private data', async ({ install }) => {
  const { phone, page } = await install({ privacyAgreed: false })
  await phone.start()
  await page.getByRole('button', { name: '不同意', exact: true }).click()
  await page.getByRole('button', { name: '不同意并退出应用' }).click()
  await expect.poll(() => phone.ended).toBe('exit')
  // Filtering, instead of testing for each name, makes a failure list the calls that were made too
  // early.
  expect(phone.calls.filter((call) => /getId|register|initialize/.test(call))).toEqual([])
})

test('push and WeChat start if they are configured', async ({ install }) => {
  const app = await install()
  await app.login()
  await app.showsHome()
  await expect.poll(() => app.requests('/advice/device/unipush/register')).toHaveLength(1)
  expect(app.phone.calls).toContain('CapacitorWechat.initialize')
})

for (const { name } of pluginsOfPackage()) {
  test(`without the plugin ${name} the app still starts`, async ({ install }) => {
    const app = await install({ missing: [name] })
    await app.login()
    await app.showsHome()
    await app.allLoaded()
    expect(app.phone.ended).toBeUndefined()
    expect(app.phone.errors).toEqual([])
  })
}

// The computed key turns the state into the option `broken` or `silent`, with the names of all
// plugins as its value.
for (const state of ['broken', 'silent']) {
  test(`with all plugins ${state} the app still starts, and the user can log out`, async ({ install }) => {
    const app = await install({ [state]: pluginsOfPackage().map(({ name }) => name) })
    await app.login()
    await app.showsHome()
    await app.open('/pages/user/system/setting')
    await app.tap('退出当前账号')
    await expect(app.page.getByPlaceholder('密码')).toBeVisible()
    expect(app.phone.ended).toBeUndefined()
  })
}

test('a newer version in the store is offered, and again on request', async ({ install }) => {
  const app = await install()
  const offer = app.page.getByText('发现新版本')
  app.phone.isOutdated = true
  await app.login()
  await app.showsHome()
  await app.page.getByRole('button', { name: '暂不更新' }).click()
  await expect(offer).toBeHidden()
  await app.open('/pages/user/system/setting')
  await expect(app.top.getByLabel('有新版本')).toBeVisible()
  await app.top.getByText('版本更新').click()
  await app.page.getByRole('button', { name: '立即更新' }).click()
  await expect.poll(() => app.phone.calls).toContain('AppUpdate.openAppStore')
})

// The two cases fail at different places, one without a plugin to ask and one with a plugin that
// lacks its service, yet must end in the same message.
for (const [lack, options, googleServices] of [
  ['the plugin', { missing: ['AppUpdate'] }, true],
  ['Google services', {}, false],
] as const) {
  test(`without ${lack} the search for a newer version shows an error`, async ({ install }) => {
    const app = await install(options)
    app.phone.hasGoogleServices = googleServices
    await app.login()
    await app.showsHome()
    await app.open('/pages/user/system/setting')
    await app.top.getByText('版本更新').click()
    await expect(app.page.getByText('检测更新失败')).toBeVisible()
  })
}

test('on an iPhone, too, each user gets the own data from the server', async ({ install }) => {
  const app = await install({ ios: true })
  // Both logins use one installation, so data left over from the first user would show up as a
  // wrong title. For user 2 the title must be 138****0002.
  for (const number of [1, 2]) {
    await app.login(`1380000000${number}`)
    await app.open('/pages/main/tabbar/user/user')
    await expect(app.title).toHaveText(`138****000${number}`)
  }
})
