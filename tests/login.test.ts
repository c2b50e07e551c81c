/*
 * Logs in by password, WeChat, Apple and QR code, including the validation of an unknown device,
 * and checks what happens on failures, delays and steps back. A test prepares a special server
 * response with `app.next` before the action that requests it; a held response waits for
 * `app.release`. The results are read from the list of open pages, the recorded requests and the
 * stages in the stored login log. Tests that depend on timers install the clock before the app
 * starts and then move it forward themselves.
 */
import { gzipSync } from 'node:zlib'
import type { Page, Request, Response } from '@playwright/test'
import { App, demoPassword, expect, test } from './support'

const login = 'pages/main/login/login'
const home = 'pages/main/tabbar/index/index'
const passwordLogin = '/sec/login/direct/ma'
const qrStatus = '/sec/login/qrcode/status'

const field = (app: App, label: string) => app.top.getByLabel(label, { exact: true })
const tapLogin = (app: App) => app.top.getByText('登 录').click()
const tick = (app: App) => app.top.getByRole('checkbox').click({ position: { x: 10, y: 10 } })
/**
 * The stages also show attempts that send no request, such as 'password:busy', which the list of
 * requests can't prove.
 */
const traces = async (app: App): Promise<string[]> =>
  (await app.stored('login_diagnostic_logs')).map(({ stage }: { stage: string }) => stage)

async function type(app: App, phone: string, password = demoPassword) {
  await field(app, '手机号').fill(phone)
  await field(app, '密码').fill(password)
}

/**
 * Expects that a login has just led to the validation, and works for a phone number that is masked
 * as 138****0003. It returns when the success message shows; the login that follows is still
 * running then, so the caller has to wait for its result.
 */
async function validateDevice(app: App, page: Page, phone: string) {
  await expect(app.top.getByText('138****0003')).toBeVisible()
  await expect(page.locator('#captcha-handle')).toBeVisible()
  await app.slide()
  await expect(page.getByText('验证码已发送', { exact: true })).toBeVisible()
  // Copied from a message, the code contains a blank.
  await field(app, '验证码').fill((await app.smsCode(phone)).replace(/^.{3}/, '$& '))
  await expect(page.getByText('验证成功，正在继续登录')).toBeVisible()
}

test('a password logs in once all data are right, and only one login runs at a time', async ({ app, page }) => {
  await app.start()
  const say = async (text: string) => {
    await tapLogin(app)
    // `last()` avoids the error that a locator raises when the same text is in the page more than
    // once.
    await expect(page.getByText(text, { exact: true }).last()).toBeVisible()
  }
  await say('请输入您的手机号')
  await field(app, '手机号').fill('1380000')
  await say('请输入正确手机号')
  await field(app, '手机号').fill('13800000001')
  await say('请输入您的密码')
  await field(app, '密码').fill('falsch12')

  // Refusing the agreement must leave the box empty. Agreeing ticks it and continues the same
  // login without another tap: the answer about the wrong password proves that the request went
  // out.
  await tapLogin(app)
  await page.getByText('取消').click()
  await expect(app.top.getByRole('checkbox')).not.toBeChecked()
  await tapLogin(app)
  await page.getByText('同意并继续').click()
  await expect(page.getByText('手机号或密码错误')).toBeVisible()
  await expect(app.top.getByRole('checkbox')).toBeChecked()

  await field(app, '密码').fill(demoPassword)
  await app.next({ path: passwordLogin, drop: true })
  await say('网络异常，请检查网络后重试')
  // The browser itself stays online here, so the app has to act on the network state that the
  // phone reports.
  await page.evaluate(() => {
    window.phone.network = 'none'
  })
  await tapLogin(app)
  await expect(page.getByText('正在登录')).toBeHidden()
  await page.evaluate(() => {
    window.phone.network = 'wifi'
  })

  // Holding the response keeps this login running while Enter tries to start a second one. Without
  // it the first could be over before the key press.
  await app.next({ path: passwordLogin, hold: true })
  await tapLogin(app)
  await expect(page.getByText('正在登录')).toBeVisible()
  await field(app, '密码').press('Enter')
  await app.release()
  await expect.poll(() => app.pages()).toEqual([home])
  await app.allLoaded()
  const sent = await app.requests(passwordLogin)
  // The three are the wrong password, the dropped request and the held one. The attempts without a
  // network and during the running login add none, so `sent[2]` is the login that succeeds.
  expect(sent).toHaveLength(3)
  expect(sent[2].body).toEqual({
    phone: '13800000001',
    password: 'd6b0ab7f1c8ab8f514db9a6d85de160a',
    channel: 'maapp',
    clientCode: expect.any(String),
    deviceInfo: { systemInfo: expect.stringContaining('"deviceId"') },
  })
  expect(await traces(app)).toContain('password:busy')
  expect(await app.requests('/sec/ma/user/apps/list'), 'the home tab loads once').toHaveLength(1)
})

test('a logged-in user reaches the home tab as soon as its scripts can be loaded', async ({ app, page }) => {
  await app.login()
  // With status 503 for this script the home tab can't open, although the user is logged in. The
  // login page has to stay usable meanwhile.
  await page.route('**/assets/tabs-*', (route) => route.fulfill({ status: 503 }))
  await app.start()
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await expect(app.top.getByPlaceholder('请输入您的手机号')).toBeVisible()
  // No tap follows, so the app has to try again by itself once the script is available.
  await page.unroute('**/assets/tabs-*')
  await expect(app.top.getByText('更多应用')).toBeVisible()
})

test('a notification tapped while logged out opens after the login, with the rights of the new user', async ({ app, page }) => {
  await app.start()
  // The links open in the order of the taps, so the second page lies on top. The first step back
  // shows the process page, the second the home tab.
  const pages = [{ url: '/pages/workspace/process/process', urlParams: 'code:LC1001' }, { url: '/pages/workspace/teamwork/items/index' }]
  await page.evaluate(
    (named) => named.forEach((link) => window.phone.push({ type: 'click', data: { payload: { ...link, urlType: 'navigateTo' } } })),
    pages,
  )
  // The delay makes the rights arrive 1.5 seconds late. A page that opened without waiting for
  // them would lack its button.
  await app.next({ path: '/sec/ma/user/apps/list', wait: 1500 })
  await type(app, '13800000001')
  await tick(app)
  await tapLogin(app)
  // This list reads the rights only once, when it opens. The response with the rights is slow.
  await expect(app.top.getByRole('button', { name: '汇报' }).first()).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByRole('button', { name: '开启编辑' })).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByText('更多应用')).toBeVisible()
})

test("an agreement question that fails to load doesn't count as refused", async ({ app, page }) => {
  await app.start()
  await type(app, '13800000001')
  // Offline, the tap ends in the network message instead of the question. The second tap must
  // therefore ask again; had the failure counted as an answer, the wait for 同意并继续 would fail.
  await page.context().setOffline(true)
  await tapLogin(app)
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await page.context().setOffline(false)
  await tapLogin(app)
  await page.getByText('同意并继续').click()
  await expect.poll(() => app.pages()).toEqual([home])
})

test("the links open their pages and don't change the tick", async ({ app }) => {
  await app.start()
  await app.top.getByText('我已经阅读并同意 Corvane').click()
  // The box has to be ticked before the link is tapped: a tap that also reached the box would
  // clear it, which the last check would notice.
  await expect(app.top.getByRole('checkbox')).toBeChecked()
  await app.top.getByText('《隐私协议》').click()
  await expect.poll(() => app.pages()).toEqual([login, 'pages/user/webview/webview'])
  await app.pressBack()
  await expect(app.top.getByRole('checkbox')).toBeChecked()
})

test('the login page offers only the ways that this phone supports', async ({ app, page }) => {
  // An init script runs before the scripts of the page on every navigation, so the setting holds
  // for all three starts.
  await page.addInitScript(() => Object.assign(window, { phone: { wechat: { installed: false } } }))
  for (const [kind, header, ways] of [
    ['android', false, []],
    ['ios', true, ['Apple 登录']],
    ['pda', false, ['扫码登录']],
  ] as const) {
    await app.start(`/?phone=${kind}`)
    // `Number` turns the flag into the expected count: `true` demands one header, `false` none.
    await expect(app.top.getByText('第三方账号登录')).toHaveCount(Number(header))
    expect(await app.top.locator('button[aria-label$=登录]').evaluateAll((buttons) => buttons.map((button) => button.ariaLabel))).toEqual(
      ways,
    )
  }
})

test.describe('WeChat and Apple', () => {
  const ways = { wechat: '微信登录', apple: 'Apple 登录' }
  // Replaces the whole entry of `window.phone` for this way. The new answer stays until the next
  // call or a reload.
  const answer = (page: Page, way: 'wechat' | 'apple', given: unknown) =>
    page.evaluate(([name, play]) => void Object.assign(window.phone, { [name as string]: { answer: play } }), [way, given])

  test('a failure of WeChat or Apple shows a message, and the next attempt works', async ({ app, page }) => {
    await page.clock.install()
    await app.start('/?phone=ios')
    await tick(app)
    // All cases run on the same login page without a reload, so each one also shows that the
    // failure before it hasn't blocked the buttons. An answer without a code, `{}`, counts as a
    // failed authorization, and a known Apple user with `realUserStatus` 0 is refused.
    for (const [way, given, text] of [
      ['wechat', { errCode: -1002 }, '检测到未安装微信客户端'],
      ['wechat', { errCode: -1 }, '唤起微信客户端失败'],
      ['wechat', {}, '微信授权失败，请重试'],
      ['apple', { errCode: 1001 }, '您已取消授权请求'],
      ['apple', { errCode: 1000 }, '授权请求失败，请重新尝试'],
      ['apple', { user: 'known', realUserStatus: 0 }, '您无法使用appleId登录'],
    ] as const) {
      await answer(page, way, given)
      await app.top.getByLabel(ways[way]).click()
      await expect(page.getByText(text)).toBeVisible()
    }
    // Here no answer comes at all, so the app has to end the wait itself. The jump of 60 seconds
    // makes its timer due.
    await answer(page, 'wechat', 'silent')
    await app.top.getByLabel(ways.wechat).click()
    await expect(page.getByText('授权中')).toBeVisible()
    await page.clock.fastForward(60_000)
    await expect(page.getByText('授权超时，请重试')).toBeVisible()

    // After the timeout the next attempt works, even if the server takes ten seconds.
    await answer(page, 'wechat', { code: 'known' })
    await app.next({ path: '/sec/login/wechat/quick/ma', hold: true })
    await app.top.getByLabel(ways.wechat).click()
    await expect(page.getByText('登录中')).toBeVisible()
    // Ten seconds pass while the response is held. A timer left over from the authorization, or a
    // limit that is too short, would end the login here.
    await page.clock.fastForward(10_000)
    await app.release()
    await expect.poll(() => app.pages()).toEqual([home])
  })

  test('a known user logs in with Apple', async ({ app }) => {
    await app.start('/?phone=ios')
    await tick(app)
    await app.top.getByLabel(ways.apple).click()
    await expect.poll(() => app.pages()).toEqual([home])
    expect((await app.requests('/sec/login/apple/quick/ma'))[0].body).toMatchObject({
      openId: 'known',
      realUserStatus: 2,
      channel: 'maapp',
    })
  })

  test('for an unknown device the server sends the phone number, and after the validation the app asks WeChat again', async ({
    app,
    page,
  }) => {
    await app.start()
    await tick(app)
    await answer(page, 'wechat', { code: 'device' })
    await app.top.getByLabel(ways.wechat).click()
    await validateDevice(app, page, '13800000003')
    await expect.poll(() => app.pages()).toEqual([home])
    // One authorization belongs to the first attempt, the other to the one after the validation. A
    // single entry would mean that the app had used the first code from WeChat again.
    expect((await traces(app)).filter((stage) => stage === 'wechat:authorize-success')).toHaveLength(2)
  })
})

test('of two login pages only the page that opened the validation continues by itself', async ({ app, page }) => {
  await page.clock.install()
  await app.start()
  await tick(app)
  await type(app, '13800000001')
  // The second login page lies on top of the first. The different numbers show later which of them
  // is visible: 13800000001 belongs to the lower page.
  await app.open(`/${login}`)
  await tick(app)
  await type(app, '13800000003')
  await tapLogin(app)
  await expect(page.locator('#captcha-handle')).toBeVisible()
  // By now the first request has led to the validation, so this response meets the one that
  // follows it. The refusal keeps the user on the login pages; a success would open the home tab
  // and hide whether the lower page had acted too.
  await app.next({ path: passwordLogin, code: '2001', msg: '服务繁忙' })
  await validateDevice(app, page, '13800000003')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await app.pressBack()
  await expect(field(app, '手机号')).toHaveValue('13800000001')
  // Gives a delayed login of the lower page time to start. It would be the third request, after
  // the one before the validation and the one after it.
  await page.clock.runFor(2000)
  await app.allLoaded()
  expect(await app.requests(passwordLogin)).toHaveLength(2)
  expect(await app.pages()).toEqual([login])
})

test('a device whose validation succeeds after the user has gone back still logs in', async ({ app, page }) => {
  await app.start()
  await tick(app)
  await type(app, '13800000003')
  await tapLogin(app)
  // The held response lets the user leave the page between sending the code and its success.
  await app.next({ path: '/sec/ma/register/client/bysms', hold: true })
  await expect(page.locator('#captcha-handle')).toBeVisible()
  await app.slide()
  await expect(page.getByText('验证码已发送', { exact: true })).toBeVisible()
  await field(app, '验证码').fill(await app.smsCode('13800000003'))
  // Going back has to wait until the request is out. An earlier step back could leave the page
  // before the validation was sent.
  await expect.poll(() => app.requests('/sec/ma/register/client/bysms')).toHaveLength(1)
  await app.pressBack()
  await app.release()
  await expect(page.getByText('验证成功，正在继续登录')).toBeVisible()
  await expect.poll(() => app.pages()).toEqual([home])
})

test.describe('QR code', () => {
  const code = (app: App) => app.top.getByAltText('二维码')

  /** Returns the key of the QR code whose state the terminal requests. */
  async function shownKey(app: App): Promise<string> {
    await expect(code(app)).toBeVisible()
    await expect.poll(async () => (await app.requests(qrStatus)).length).toBeGreaterThan(0)
    // Requests for an earlier code stay in the list, so the last one counts. Right after a new
    // code is asked for, it can still carry the old key, which is why callers poll until the key
    // differs.
    return (await app.requests(qrStatus)).pop()!.query.key!
  }

  test("a phone that scans the terminal's code logs the terminal in", async ({ app, browser, server }) => {
    await app.start('/?phone=pda')
    await app.page.getByText('同意并继续').click()
    const key = await shownKey(app)

    // `browser.newPage` creates a context of its own, so the phone shares neither storage nor
    // login with the terminal.
    const phone = new App(await browser.newPage(), server)
    await phone.login('13800000005')
    await phone.open(`/pages/main/login/qrcode?code=${encodeURIComponent(key)}`)
    await expect(app.top.getByText('请在手机上进行确认')).toBeVisible()
    await expect(app.top.getByText('13800000005')).toBeVisible()

    // After a refusal on the terminal the code is invalid.
    await app.top.getByText('取消').click()
    await phone.top.getByText('确认登录').click()
    await expect(phone.page.getByText('二维码已失效').last()).toBeVisible()
    await phone.top.getByText('重新扫描').click()
    await expect.poll(() => phone.pages()).toEqual([home])
    // The terminal cancels with `tempToken: null`, whereas a logged-in phone sends a token, as the
    // last test of this group shows.
    expect((await app.requests('/sec/login/qrcode/cancel'))[0].body).toEqual({ key, tempToken: null })

    await app.top.getByLabel('扫码登录').click()
    await expect.poll(() => shownKey(app)).not.toBe(key)
    await phone.open(`/pages/main/login/qrcode?code=${encodeURIComponent(await shownKey(app))}`)
    await phone.top.getByText('确认登录').click()
    await expect(phone.page.getByText('登录成功')).toBeVisible()
    await expect.poll(() => phone.pages()).toEqual([home])
    await expect.poll(() => app.pages()).toEqual([home])
    expect((await traces(app)).filter((stage) => stage === 'qrcode:login-after')).toHaveLength(1)
  })

  test('responses for an earlier key or a closed popup change nothing', async ({ app, page }) => {
    await page.clock.install()
    await app.start('/?phone=pda')
    await page.getByText('同意并继续').click()
    const key = await shownKey(app)

    // The phone confirms at the moment when the popup closes.
    let popupClosed = () => {}
    const confirmed = new Promise<void>((resolve) => {
      popupClosed = resolve
    })
    // Resolves as soon as a status request is caught, which happens before its response exists.
    // The order is thus fixed: the terminal asks, the popup closes, and then the confirmation with
    // the token 'late' arrives. `times: 1` leaves later status requests to the server.
    const question = await new Promise<Request>(
      (resolve) =>
        void page.route(
          `**${qrStatus}*`,
          async (route) => {
            resolve(route.request())
            await confirmed
            await route.fulfill({ json: { code: '0000', msg: '', data: { status: 3, phone: '', avatar: '', token: 'late' } } })
          },
          { times: 1 },
        ),
    )
    await app.pressBack()
    await expect(code(app)).toBeHidden()
    popupClosed()
    // Waits until the late response has arrived completely; otherwise the checks below could run
    // before it had any effect.
    await question.response().then((answer) => answer!.finished())

    // An equal count after three more seconds proves that the closed popup no longer asks for the
    // status, and the unchanged list of pages that the late token logged nobody in.
    const asked = (await app.requests(qrStatus)).length
    await page.clock.runFor(3000)
    await app.allLoaded()
    expect(await app.requests(qrStatus)).toHaveLength(asked)
    expect(await app.pages()).toEqual([login])

    await app.next({ path: '/sec/login/qrcode/captcha', status: 500 })
    await app.top.getByLabel('扫码登录').click()
    await app.top.getByText('重新加载').click()
    await expect.poll(() => shownKey(app)).not.toBe(key)
    expect(await traces(app)).not.toContain('qrcode:login-after')
  })

  test('a failed confirmation cancels the code after its message has shown, unless the user has left the page', async ({ app, page }) => {
    const cancel = '/sec/login/qrcode/cancel'
    await page.clock.install()
    await app.login()
    const open = async () => {
      // The code contains an encoded `&` and `=`. It has to arrive whole as 'PDA-7F&type=login'
      // and must not be split into a second parameter.
      await app.open('/pages/main/login/qrcode?code=PDA-7F%26type%3Dlogin')
      await app.next({ path: '/sec/login/qrcode/confirm', code: '9993' })
      await app.top.getByText('确认登录').click()
      await expect(page.getByText('登陆错误')).toBeVisible()
    }
    await open()
    await app.pressBack()
    // Four seconds are longer than the 3.1 seconds after which the second failure has led home, so
    // a cancellation still pending from the page just left would show up in the list of requests.
    await page.clock.runFor(4000)
    expect(await app.pages()).toEqual([home])

    await open()
    await page.clock.runFor(3100)
    await expect.poll(() => app.pages()).toEqual([home])
    await app.allLoaded()
    // Only the second failure has cancelled the code.
    expect((await app.requests(cancel)).map(({ body }) => body)).toEqual([{ key: 'PDA-7F&type=login', tempToken: expect.any(String) }])
  })
})

test('the first page shows after less than 100 KiB of scripts, also on an old terminal, which can still show Markdown', async ({
  app,
  page,
}) => {
  // Removes newer methods before any script of the app runs, as if the browser had never had them.
  // Code that calls one without a replacement of its own fails here.
  await page.addInitScript(() => {
    const missing: [object, string[]][] = [
      [Object, ['hasOwn']],
      [Array.prototype, ['at', 'flat']],
      [String.prototype, ['matchAll', 'replaceAll', 'trimStart']],
    ]
    missing.forEach(([owner, names]) => names.forEach((name) => Reflect.deleteProperty(owner, name)))
  })
  const scripts: Promise<number>[] = []
  const weigh = (response: Response) => {
    // The size is that of the gzipped body, however the server has sent it. Reading a body takes
    // time, so the list collects promises that are awaited together later.
    if (response.request().resourceType() === 'script') scripts.push(response.body().then((body) => gzipSync(body).length))
  }
  page.on('response', weigh)
  await app.start()
  await expect(app.top.getByText('登 录')).toBeVisible()
  // Ends the weighing before the next page opens, whose scripts don't belong to the first view.
  page.off('response', weigh)
  const sizes = await Promise.all(scripts)
  // Without any recorded script the sum would be 0 and the limit of 102,400 bytes would hold for
  // no reason.
  expect(sizes.length).toBeGreaterThan(0)
  expect(sizes.reduce((sum, size) => sum + size, 0)).toBeLessThan(100 * 1024)

  await app.open('/tests/pages/components/texts')
  await expect(app.top.locator('strong').getByText('重点')).toBeVisible()
})
