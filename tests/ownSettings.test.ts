import type { Page } from '@playwright/test'
import { habits } from './habits'
import { type App, demoPassword, expect, test } from './support'

const login = 'pages/main/login/login'
const home = 'pages/main/tabbar/index/index'
const userTab = '/pages/main/tabbar/user/user'
const profile = 'pages/user/info/info'
const settings = '/pages/user/settings'
const system = '/pages/user/system/setting'
const phone = '13800000001'
const newPassword = 'xin-mima-8'

const says = (page: Page, text: string) => expect(page.getByText(text, { exact: true })).toBeVisible()

async function typeLogin(app: App, password: string) {
  await app.top.getByRole('textbox', { name: '手机号', exact: true }).fill(phone)
  await app.top.getByLabel('密码', { exact: true }).fill(password)
  await app.top.getByText('登 录').click()
}

async function typeNewPassword(app: App, first: string, second = first) {
  await expect(app.title).toHaveText('设置新密码')
  await app.top.getByLabel('新密码', { exact: true }).fill(first)
  await app.top.getByLabel('确认密码', { exact: true }).fill(second)
  await app.tap('确定')
}

test('the next login needs the new password', async ({ app, page }) => {
  await app.login(phone, `/#${userTab}`)
  await app.tap('账户资料')
  await app.top.getByText('修改密码').click()
  await app.tap('下一步')
  await says(page, '请输入密码')
  await app.top.getByLabel('密码', { exact: true }).fill('abc12346')
  await app.tap('下一步')
  await says(page, '请输入正确的密码')
  await app.top.getByLabel('密码', { exact: true }).fill(demoPassword)
  await app.tap('下一步')

  await typeNewPassword(app, newPassword, `${newPassword} `)
  await says(page, '两次输入的密码不一致')
  await typeNewPassword(app, 'abcdefgh')
  await says(page, '密码须为8-14位数字、字母或符号至少2种组成')
  await typeNewPassword(app, newPassword)
  await says(page, '修改成功')
  await expect.poll(() => app.route()).toBe(profile)

  await app.open(system)
  await app.tap('退出当前账号')
  await expect.poll(() => app.pages()).toEqual([login])
  expect(await Promise.all(['token', 'userInfo', 'opMode', 'APP_USER_FUNC_INFO'].map((key) => app.stored(key)))).toEqual([
    null,
    null,
    null,
    null,
  ])
  await typeLogin(app, demoPassword)
  await page.getByText('同意并继续').click()
  await says(page, '手机号或密码错误')
  await typeLogin(app, newPassword)
  await expect.poll(() => app.pages()).toEqual([home])
})

test('a user who has forgotten the password confirms the phone number, with one code a minute', async ({ app, page }) => {
  await app.login(phone)
  await app.open(`${settings}/modules/checkOriginPassword`)
  await app.tap('忘记密码')
  await says(page, `已向 ${phone} 发送验证码`)
  await app.top.getByLabel('验证码').fill('1')
  await app.tap('提交')
  await says(page, '请输入正确的验证码')

  // The countdown continues after the page closes, but the page that opens next needs a new code.
  await app.pressBack()
  await app.tap('忘记密码')
  await expect(app.top.getByText(/^\d+秒重新获取$/)).toBeVisible()
  await app.top.getByText(/秒重新获取$/).click()
  await app.tap('提交')
  await says(page, '请先获取验证码')
  expect(await app.requests('/advice/sys/user/message/sms')).toHaveLength(1)

  await page.clock.install()
  await page.clock.fastForward(61_000)
  await app.tap('重新获取')
  await says(page, `已向 ${phone} 发送验证码`)
  await app.top.getByLabel('验证码').fill(await app.smsCode(phone))
  await app.tap('提交')
  await app.top.getByText('同步修改各系统').click()
  await typeNewPassword(app, newPassword)
  await says(page, '修改成功')
  expect((await app.requests('/sec/ma/user/phone/pwd/change'))[0].body).toMatchObject({ syncModify: false })
})

test('name and picture change on all pages at once, unless the server refuses them', async ({ app, page }) => {
  await app.login(phone, `/#${userTab}`)
  await app.tap('账户资料')
  const avatar = app.top.locator('.own-avatar')
  const former = (await avatar.getAttribute('src'))!

  await app.top.getByText('昵称').click()
  await app.top.getByRole('textbox', { name: '昵称' }).fill('  ')
  await app.top.getByText('确认', { exact: true }).click()
  await says(page, '请输入昵称')
  await app.top.getByRole('textbox', { name: '昵称' }).fill(' 沈小宁 ')
  await app.top.getByText('确认', { exact: true }).click()
  await says(page, '修改成功')
  await expect(app.top.getByText('沈小宁')).toBeVisible()

  const choosePicture = async () => {
    await app.top.getByText('头像').click()
    const chooser = page.waitForEvent('filechooser')
    await page.getByText('从相册选择').click()
    await (
      await chooser
    ).setFiles({
      name: 'avatar.svg',
      mimeType: 'image/svg+xml',
      buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>'),
    })
  }
  await app.next({ path: '/sec/ma/user/info/update', code: '9999', msg: '头像不符合规范' })
  await choosePicture()
  await says(page, '头像不符合规范')
  await expect(avatar).toHaveAttribute('src', former)
  expect(await app.stored('userInfo')).toMatchObject({ name: '沈小宁', avatar: former })

  await choosePicture()
  await expect(avatar).not.toHaveAttribute('src', former)
  await app.pressBack()
  await expect(app.top.locator('img').first()).not.toHaveAttribute('src', former)
})

test('the switches for automatic orders wait for the stored settings, and show what the server has saved', async ({ app, page }) => {
  const read = '/sec/ma/user/app/config/get'
  const save = '/sec/ma/user/app/config/set'
  const call = app.top.getByRole('switch', { name: '电话外呼' })
  await app.login()
  await app.next({ path: read, code: '9999', msg: '配置读取失败' })
  await app.open(`${settings}/settings`)
  await expect(app.top.getByText('配置读取失败')).toBeVisible()
  await expect(call).toHaveClass(/disabled/)
  await app.tap('重新加载')
  await expect(app.top.getByText('部分开启')).toBeVisible()

  await app.next({ path: save, code: '9999', msg: '服务繁忙' })
  await call.click()
  await says(page, '保存失败，请重试')
  await expect(call).not.toBeChecked()

  // A response requested before a change contains old settings.
  await app.next({ path: read, hold: true })
  await page.evaluate(() => {
    window.phone.away = true
    window.phone.away = false
  })
  await call.click()
  await expect
    .poll(async () => (await app.requests(save)).map(({ body }) => body.autoOrderChannels))
    .toEqual([
      [1, 2, 3],
      [1, 2, 3],
    ])
  await app.release()
  await expect(call).not.toHaveClass(/disabled/)
  await expect(call).toBeChecked()
  // After the save nothing is loaded again: a server may return the old settings for a moment.
  await app.allLoaded()
  const [, { at }] = await app.requests(save)
  expect((await app.requests(read)).filter((load) => load.at > at)).toEqual([])

  // The user leaves the page and opens it again before the response. If the new page missed the change, the next tap would undo it.
  const material = app.top.getByRole('switch', { name: '送物料' })
  await app.next({ path: save, hold: true })
  await material.click()
  await app.pressBack()
  await app.open(`${settings}/settings`)
  await expect(call).toBeChecked()
  await app.release()
  await expect(material).toBeChecked()
})

test('the first visit stores the default camera settings; clearing the cache removes them, but keeps the login', async ({ app, page }) => {
  const cameraKeys = ['cameraType', 'cameraWatermarkEnabled', 'cameraResolution', 'cameraSaveToAlbum']
  const camera = () => Promise.all(cameraKeys.map((key) => app.stored(key)))
  await app.login()
  const apps = await app.stored('APP_USER_FUNC_INFO')
  await page.evaluate((typed) => localStorage.setItem('corvane:login_remember_phone', JSON.stringify(typed)), phone)
  await app.open(`${settings}/settings`)
  await expect.poll(camera).toEqual(['custom', 1, 3, 1])
  await app.top.getByText('自研相机分辨率').click()
  await app.tap('原画')
  await app.tap('确定')
  await app.top.getByText('相机类型').click()
  await app.tap('原生相机')
  await app.tap('确定')
  await expect(app.top.getByText('当前使用系统原生相机')).toBeVisible()
  await expect(app.top.getByText('自研相机分辨率')).toHaveCount(0)
  expect(await camera()).toEqual(['native', 1, 4, 1])

  await app.open(system)
  await app.top.getByText('清理缓存').click()
  await says(page, '清除成功')
  expect(await camera()).toEqual([null, null, null, null])
  expect(await app.stored('login_remember_phone')).toBeNull()
  expect([await app.stored('APP_USER_FUNC_INFO'), await app.stored('app_update_close')]).toEqual([apps, 0])
  await app.open(`${settings}/settings`)
  await expect(app.top.getByText('部分开启')).toBeVisible()
})

test('a user can no longer log in with a removed account', async ({ app, page }) => {
  await app.login()
  await app.open(system)
  await app.top.getByText('注销账号').click()
  await app.tap('我已阅读并申请注销')
  await expect.poll(() => app.pages()).toEqual([login])
  await typeLogin(app, demoPassword)
  await page.getByText('同意并继续').click()
  await says(page, '该手机号未注册')
})

test('a terminal shows its number, and a new number once the server has saved it', async ({ app, page }) => {
  await app.login()
  await expect.poll(() => app.requests('/sec/device/terminal/record')).toHaveLength(1)
  await page.evaluate(() => void Object.assign(window.phone, { kind: 'pda' }))
  await app.open(system)
  await app.top.getByText('设备编号').click()
  await app.top.getByText('确认', { exact: true }).click()
  await says(page, '请输入序列号')
  await app.top.getByRole('textbox', { name: '设备编号' }).fill('0042')
  await app.top.getByText('确认', { exact: true }).click()
  await expect(app.top.getByText('沈嘉宁-0042')).toBeVisible()
})

habits('own settings', {
  pages: [
    `/${profile}`,
    '/pages/user/info/modules/updateNick',
    '/pages/user/info/modules/removeUser',
    system,
    `${settings}/settings`,
    `${settings}/modules/checkOriginPassword`,
    `${settings}/modules/forgetPassword`,
    `${settings}/modules/changePassword`,
  ],
  changes: {
    'a nickname': {
      below: `/${profile}`,
      async make(app) {
        await app.open('/pages/user/info/modules/updateNick')
        await app.top.getByRole('textbox', { name: '昵称' }).fill('沈小宁')
        await app.tap('确定')
      },
      path: '/sec/ma/user/info/update',
      shows: (app) => expect(app.top.getByText('沈小宁')).toBeVisible(),
    },
  },
})
