/*
 * Takes users through registration, a password change, the validation of an unknown device and the
 * binding of a WeChat or Apple account. The forms share one course, which the helpers carry out:
 * fill in the number, pass the slider, read the SMS code and submit. Lost responses are the hard
 * case, because the server may have created the account although the app heard nothing. The tests
 * therefore count the requests, and a retry must go on from the step that failed. `app.pages()`
 * gives the page stack with the top page last.
 */
import type { Page } from '@playwright/test'
import { type App, demoPassword, expect, test } from './support'

const login = 'pages/main/login/login'
const home = 'pages/main/tabbar/index/index'
const newNumber = '13912345678'
const newPassword = 'xin-mima-8'

/** Fills in fields, named by the labels beside them. */
async function fill(app: App, values: Record<string, string>) {
  // `exact` keeps 密码 from also matching 再次输入密码.
  for (const [label, value] of Object.entries(values)) await app.top.getByLabel(label, { exact: true }).fill(value)
}

/** Taps a link of the login page and waits for the next page, whose fields have the same names. */
async function follow(app: App, link: string, title: string) {
  await app.top.getByText(link).click()
  await expect(app.top.getByRole('heading', { level: 1 })).toHaveText(title)
}

const toRegistration = (app: App) => follow(app, '注 册', '欢迎注册Corvane')
const toForgottenPassword = (app: App) => follow(app, '忘记密码', '您正在修改密码')

async function getCode(app: App, page: Page, phone: string) {
  // The number must already be in the form; `phone` merely selects the SMS to read. The pattern
  // matches the button before the first request and after the countdown, but not a running
  // countdown such as `59秒重新获取`.
  await app.top.getByText(/^(获取验证码|重新获取)$/).click()
  await app.slide()
  await expect(page.getByText('验证码已发送', { exact: true })).toBeVisible()
  return app.smsCode(phone)
}

async function logIn(app: App, page: Page, phone: string, password: string) {
  await fill(app, { 手机号: phone, 密码: password })
  await app.top.getByText('登 录').click()
  await page.getByText('同意并继续').click()
}

test('a new user registers, and logs in from this device without a further question', async ({ app, page }) => {
  await app.start()
  await toRegistration(app)
  const say = async (text: string) => {
    await app.top.getByRole('button', { name: '注 册' }).click()
    await expect(page.getByText(text, { exact: true })).toBeVisible()
  }
  await say('请输入昵称')
  // Two faults at once, a short number and unequal passwords: the number is reported first, and
  // the passwords once it is mended.
  await fill(app, { 真实姓名: '许知远', 手机号: '1391234', 密码: newPassword, 再次输入密码: 'xin-mima-9' })
  await say('请输入正确手机号')
  await fill(app, { 手机号: newNumber })
  await say('两次密码不一致，请重新输入')
  await fill(app, { 再次输入密码: newPassword })
  await say('请先获取验证码')

  await fill(app, { 验证码: await getCode(app, page, newNumber) })
  await expect(app.top.getByText(/^\d+秒重新获取$/)).toBeVisible()
  await app.top.getByText(/秒重新获取$/).click()
  await expect(page.getByText('倒计时结束后再发送')).toBeVisible()

  await app.next({ path: '/sec/phone/register', hold: true })
  await app.top.getByRole('button', { name: '注 册' }).click()
  // The event goes straight to the form and so doesn't depend on the button, while the first
  // request is still held. The count of 1 below shows that a second submission is ignored
  // meanwhile.
  await app.top.locator('form').dispatchEvent('submit')
  await app.release()
  await expect(page.getByText('注册成功')).toBeVisible()
  await expect.poll(() => app.pages()).toEqual([login, 'pages/main/register/register', login])
  expect(await app.requests('/sec/phone/register')).toHaveLength(1)
  expect((await app.requests('/sec/ma/register/client/bysms'))[0].body).toMatchObject({ phone: newNumber, channel: 'maapp' })

  // The back key skips the submitted form.
  await app.pressBack()
  await expect.poll(() => app.pages()).toEqual([login])
  await logIn(app, page, newNumber, newPassword)
  await expect.poll(() => app.pages()).toEqual([home])
})

test("an account whose response got lost counts as the new account, not as another user's", async ({ app, page }) => {
  await app.start()
  await toRegistration(app)
  await fill(app, { 真实姓名: '许知远', 手机号: newNumber, 密码: newPassword, 再次输入密码: newPassword })
  await fill(app, { 验证码: await getCode(app, page, newNumber) })
  const register = () => app.top.getByRole('button', { name: '注 册' }).click()
  // Queued replies to one path are used in order. The first check gets its answer, so the
  // registration is sent. Then its response and two further checks are lost, and the app can't
  // tell whether the account exists. The second tap has to find the account and take it for its
  // own, without a second registration request.
  await app.next({ path: '/sec/phone/register/check', wait: 1 })
  await app.next({ path: '/sec/phone/register', drop: true })
  await app.next({ path: '/sec/phone/register/check', drop: true, times: 2 })
  await register()
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await register()
  await expect(page.getByText('注册成功')).toBeVisible()
  expect(await app.requests('/sec/phone/register')).toHaveLength(1)
})

test("a number that already has an account isn't registered again", async ({ app, page }) => {
  await app.start()
  await toRegistration(app)
  await fill(app, { 真实姓名: '许知远', 手机号: '13800000001', 密码: newPassword, 再次输入密码: newPassword })
  await fill(app, { 验证码: await getCode(app, page, '13800000001') })
  await app.top.getByRole('button', { name: '注 册' }).click()
  await expect(page.getByText('该手机号已注册')).toBeVisible()
  expect(await app.requests('/sec/phone/register')).toHaveLength(0)

  await app.top.getByText('去登录').click()
  await expect.poll(() => app.pages()).toEqual([login])
  await toRegistration(app)
  // The countdown outlives the page: a registration page opened anew still shows it.
  await expect(app.top.getByText(/^\d+秒重新获取$/)).toBeVisible()
})

test('a forgotten password is replaced by a new password', async ({ app, page }) => {
  // Replaces the page's timers before the app starts them, so `fastForward` can end the countdown
  // without a minute of waiting.
  await page.clock.install()
  await app.start()
  await toForgottenPassword(app)
  await fill(app, { 手机号: newNumber, 新密码: newPassword, 再次输入新密码: 'xin-mima-9' })
  const change = app.top.getByRole('button', { name: '修改密码' })
  await change.click()
  await expect(page.getByText('两次输入的密码不一致')).toBeVisible()
  await fill(app, { 再次输入新密码: newPassword })
  await fill(app, { 验证码: await getCode(app, page, newNumber) })
  await change.click()
  await expect(page.getByText('该手机号未注册')).toBeVisible()

  await page.clock.fastForward(60_000)
  await expect(app.top.getByText('重新获取')).toBeVisible()
  // The short password is the same in both fields, so the comparison passes and the rule for
  // passwords is what refuses it.
  await fill(app, { 手机号: '13800000002', 新密码: 'kurz', 再次输入新密码: 'kurz' })
  await fill(app, { 验证码: await getCode(app, page, '13800000002') })
  await change.click()
  await expect(page.getByText('密码须为8-14位数字、字母或符号至少2种组成')).toBeVisible()
  await fill(app, { 新密码: newPassword, 再次输入新密码: newPassword })
  await app.top.getByText('同步修改各系统').click()
  await change.click()
  await expect(page.getByText('修改成功')).toBeVisible()
  // The first request belongs to an attempt that was refused; the second was sent after the tap on
  // 同步修改各系统, hence `syncModify: false`.
  const [, sent] = await app.requests('/sec/ma/user/pwd/change')
  expect(sent!.body).toMatchObject({ changeOp: false, syncModify: false })
  await expect.poll(() => app.pages()).toEqual([login, 'pages/main/register/changePassword', login])
  await logIn(app, page, '13800000002', newPassword)
  await expect.poll(() => app.pages()).toEqual([home])
})

test('an unknown device is validated, and the refused login continues by itself', async ({ app, page }) => {
  await app.start()
  await logIn(app, page, '13800000003', demoPassword)
  await expect(app.top.getByText('138****0003')).toBeVisible()
  // Six digits set off the check by themselves; the test taps no button to submit them.
  await app.top.getByLabel('验证码').fill('123456')
  await expect(page.getByText('请先获取验证码')).toBeVisible()
  await app.slide()
  await expect(page.getByText('验证码已发送', { exact: true })).toBeVisible()
  await expect(app.top.getByText(/^\d+s 后重新获取$/)).toBeVisible()

  await app.top.getByLabel('验证码').fill('000000')
  await expect(page.getByText('验证码错误')).toBeVisible()
  await app.top.getByLabel('验证码').fill(await app.smsCode('13800000003'))
  await expect(page.getByText('验证成功，正在继续登录')).toBeVisible()
  await expect.poll(() => app.pages()).toEqual([home])
  // One login was refused for the unknown device, the other is the app's own repetition after the
  // validation.
  expect(await app.requests('/sec/login/direct/ma')).toHaveLength(2)
})

test('a new WeChat user binds a number, and a partly failed binding continues from the failed step', async ({ app, page }) => {
  await app.start()
  // The phone's answer has to be in place before the tap. Its `code` comes back as `wechatId` in
  // the request checked at the end.
  await page.evaluate(() => void (window.phone.wechat = { answer: { code: 'new' } }))
  await app.top.getByLabel('微信登录').click()
  await page.getByText('同意并继续').click()
  const bind = app.top.getByRole('button', { name: '绑 定' })
  await bind.click()
  await expect(page.getByText('请输入您的手机号', { exact: true }).last()).toBeVisible()
  await fill(app, { 手机号: newNumber })
  await app.next({ path: '/sec/phone/register/check', drop: true })
  await fill(app, { 验证码: await getCode(app, page, newNumber) })
  // The check is lost, so the app doesn't know whether the number has an account. Without this
  // wait the field could be found hidden before that outcome has reached the page.
  await app.allLoaded()
  await expect(app.top.getByLabel('真实姓名')).toBeHidden()
  // Only the binding shows that the number has no account yet.
  await bind.click()
  await expect(page.getByText('该手机号未注册')).toBeVisible()
  await expect(app.top.getByLabel('真实姓名')).toBeVisible()
  await bind.click()
  await expect(page.getByText('请输入您的密码', { exact: true })).toBeVisible()
  await fill(app, { 真实姓名: '许知远', 密码: newPassword, 再次输入密码: newPassword })

  await app.next({ path: '/sec/phone/register', drop: true })
  await bind.click()
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  // The server did create the account, so the fields for a new one disappear although the response
  // was lost. The next tap fails at a later step, the one after it gets through, and the count of
  // registrations stays at 1.
  await expect(app.top.getByLabel('真实姓名')).toBeHidden()
  await app.next({ path: '/sec/ma/register/client/bysms', code: '2001', msg: '服务繁忙' })
  await bind.click()
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await expect(page.getByText('服务繁忙')).toBeHidden()
  // Held so that 登录中 stays long enough to be seen.
  await app.next({ path: '/sec/ma/user/info', hold: true })
  await bind.click()
  await expect(page.getByText('登录中')).toBeVisible()
  await app.release()
  await expect.poll(() => app.pages()).toEqual([home])
  expect(await app.requests('/sec/phone/register')).toHaveLength(1)
  expect((await app.requests('/sec/wechat/quicklogin/register'))[0].body).toMatchObject({
    wechatId: 'new',
    phoneNum: newNumber,
    opMode: false,
  })
})

test('a number whose registration got no response can be bound, even if the outcome was unknown at first', async ({ app, page }) => {
  await app.start()
  await page.evaluate(() => void (window.phone.wechat = { answer: { code: 'new' } }))
  await app.top.getByLabel('微信登录').click()
  await page.getByText('同意并继续').click()
  await expect(app.top.getByRole('heading', { level: 1 })).toContainText('请绑定您的手机号码')
  await fill(app, { 手机号: newNumber })
  await fill(app, { 验证码: await getCode(app, page, newNumber) })
  await fill(app, { 真实姓名: '许知远', 密码: newPassword, 再次输入密码: newPassword })
  // Losing the check as well as the registration's response leaves the outcome open. The next tap
  // therefore reports 该手机号已注册 and hides the fields for a new account, and the one after it binds
  // the number.
  await app.next({ path: '/sec/phone/register', drop: true })
  await app.next({ path: '/sec/phone/register/check', drop: true })
  await app.tap('绑 定')
  await app.saidUnanswered()
  await app.allLoaded()
  await app.tap('绑 定')
  await expect(page.getByText('该手机号已注册')).toBeVisible()
  await expect(app.top.getByLabel('真实姓名')).toBeHidden()
  await app.tap('绑 定')
  await expect.poll(() => app.pages()).toEqual([home])
})

test('an Apple user without a phone number binds a number', async ({ app, page }) => {
  await app.start('/?phone=ios')
  await page.evaluate(() => void (window.phone.apple = { answer: { user: 'new', realUserStatus: 2 } }))
  await app.top.getByLabel('Apple 登录').click()
  await page.getByText('同意并继续').click()
  await expect(app.top.getByRole('heading', { level: 1 })).toContainText('请绑定您的手机号码')
  await fill(app, { 手机号: '13800000002' })
  await fill(app, { 验证码: await getCode(app, page, '13800000002') })
  // This step fails after the number has been bound. The second tap must go on from here, so
  // `/sec/bind/phone/ma` is requested once.
  await app.next({ path: '/sec/login/ma/switch', code: '2001', msg: '服务繁忙' })
  await app.top.getByRole('button', { name: '绑 定' }).click()
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await app.top.getByRole('button', { name: '绑 定' }).click()
  await expect.poll(() => app.pages()).toEqual([home])
  expect(await app.requests('/sec/bind/phone/ma')).toHaveLength(1)
  await expect(app.top.getByText('周启航').first()).toBeVisible()
})

test('after a failed slide, a closed slider or a failed SMS the user can try again', async ({ app, page }) => {
  await app.start()
  await toForgottenPassword(app)
  await fill(app, { 手机号: '13800000008' })
  // The slider's script fails to load once; a later tap has to load it again instead of keeping
  // the failure.
  await app.next({ path: '/captcha/slider.js', status: 500 })
  const ask = app.top.getByText('获取验证码')
  await ask.click()
  await expect(page.getByText('加载中')).toBeHidden()
  await ask.click()
  // Let go at 0.6 of the way, the slider refuses and stays open until the back key closes it.
  await app.slide(0.6)
  await expect(page.getByText('请拖到最右边')).toBeVisible()
  await app.pressBack()
  await expect(page.getByText('向右滑动')).toBeHidden()
  await ask.click()
  await app.slide()
  // No failure is queued for this SMS; it comes with the number entered above.
  await expect(page.getByText('验证码发送错误')).toBeVisible()
  await ask.click()
  await expect(page.locator('#captcha-handle')).toBeVisible()
})
