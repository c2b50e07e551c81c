import { expect, test } from './support'

const home = 'pages/main/tabbar/index/index'
const grant = '/sec/auth/qrcode/confirm'

test('another client is authorised by its code, once the user has accepted the disclaimer', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/main/tabbar/user/user')
  await page.evaluate(() => Object.assign(window.phone, { scan: 'A001', answers: { 'permission.request': 1 } }))
  await app.tap('扫一扫')
  await expect(app.top.getByText('请确认是否授权 导出“锦绣江南花园三期”的业主名册')).toBeVisible()
  await app.tap('限时授权')
  await page.getByText('15分钟').click()
  const dialog = page.locator('.van-dialog')
  await dialog.getByText('《数据安全免责声明》').click()
  await expect(app.title).toHaveText('Corvane数据安全免责声明')
  await app.pressBack()
  expect(await app.requests(grant)).toHaveLength(0)
  await dialog.getByRole('button', { name: '同意' }).click()
  await expect(page.getByText('授权成功')).toBeVisible()
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/user/user')
  expect((await app.requests(grant)).map(({ body }) => body.limit)).toEqual([2])
})

test('an expired or refused code authorises nothing, and another code can be scanned', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/user/scancode/authscan?code=A001')
  await app.top.getByText('我已经阅读并同意').click({ position: { x: 20, y: 10 } })
  await app.next({ path: grant, status: 500 })
  await app.tap('单次授权')
  await expect(page.getByText('服务调用失败')).toBeVisible()
  await app.next({ path: grant, code: '0000', body: { status: -1 } })
  await app.tap('单次授权')
  await expect(app.top.getByRole('heading', { name: '二维码已失效' })).toBeVisible()
  await page.evaluate(() => Object.assign(window.phone, { scan: 'A002', answers: { 'permission.request': 1 } }))
  await app.tap('重新扫描')
  await expect(app.top.getByText('查看“2025年度业主大会”投票明细')).toBeVisible()
  await expect(app.top.getByRole('checkbox')).toBeChecked()
  await app.tap('取消授权')
  await expect.poll(() => app.pages()).toEqual([home])

  for (const [code, adminsOnly] of [
    ['A9993', 1],
    ['A9994', 0],
  ] as const) {
    await app.open(`/pages/user/scancode/authscan?code=${code}`)
    await expect(app.top.getByRole('heading', { level: 2 })).toHaveText(/授权/)
    await expect(app.top.getByText('抱歉，您无权进行操作，请使用管理员账号授权')).toHaveCount(adminsOnly)
    await expect(app.top.getByRole('button', { name: '单次授权' })).toHaveCount(0)
  }
  // The code that the user has refused above is no longer valid.
  await app.open('/pages/user/scancode/authscan?code=A002')
  await expect(page.getByText('二维码已失效')).toBeVisible()
})

test('the page about the app checks for a newer version and copies the filing number', async ({ app, page }) => {
  await app.login()
  await app.open('/pages/user/aboutUs/aboutUs')
  const answers: [unknown, string][] = [
    [{ code: 0 }, '当前已是最新版本'],
    [{ fail: { message: '下载服务繁忙' } }, '下载服务繁忙'],
    [null, '当前已是最新版本'],
    [{ fail: {} }, '检测更新失败'],
  ]
  for (const [answer, said] of answers) {
    await page.evaluate((given) => (window.phone.answers['upgrade.prompt'] = given), answer)
    await app.top.getByText('版本更新').click()
    await expect(page.getByText(said)).toBeVisible()
  }
  await app.top.getByText('ICP备案号').click()
  await expect.poll(() => page.evaluate(() => window.phone.clipboard)).toMatch(/-1A$/)

  await app.top.getByText('关于公司').click()
  await expect(app.top.getByText('Corvane & 社区工作者一起')).toBeVisible()
  await expect(app.top.getByText('房屋质量 < 30 年')).toBeVisible()
})
