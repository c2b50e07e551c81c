/*
 * Checks what the packaged app hands to WeChat and to the Apple login, and what it tells the user
 * when either isn't available or is cancelled. Sharing is judged by `phone.shared`, which grows
 * with each share over the whole test, so the expected lengths count up and the final comparison
 * depends on the order of the steps. The Apple login is judged by the request that reaches the
 * backend.
 */
import QRCode from 'qrcode'
import { expect, test } from './support'

test('pictures, texts, links and cards are sent to a WeChat chat', async ({ install }) => {
  const app = await install()
  const { page, phone } = app
  await app.login()
  await app.showsHome()

  // The QR code is large enough for print.
  const data = await QRCode.toDataURL('https://www.example.com/community/3001', { width: 2000 })
  // Prepares the answer before the tap on the share button that asks for it.
  await app.next({ path: '/s/poll/subject/qr/image/base64', body: { code: '0000', data } })
  await app.open('/pages/workspace/manage/community/index')
  await app.card('锦绣江南花园三期').getByText('分享').click()
  await expect(page.getByText('分享成功')).toBeVisible()

  await app.open('/pages/workspace/wj/index/index')
  await app.top.getByText('邀请填写').first().click()
  await app.tap('分享至微信')
  // The picture from the community page was the first share, so this text is the second.
  await expect.poll(() => phone.shared).toHaveLength(2)

  await app.open('/pages/workspace/process/indexbox')
  // No `touchend` follows, so for the page the finger stays on the card until the menu entry is
  // clicked.
  await app.top
    .locator('.process-card')
    .first()
    .dispatchEvent('touchstart', { touches: [{ identifier: 0, pageX: 90, pageY: 200 }] })
  await app.top.getByText('微信好友').click()
  await expect.poll(() => phone.shared).toHaveLength(3)

  await app.open('/pages/workspace/teamwork/items/report/index?projectCode=XM2001&communityId=3001')
  await app.tap('分享')
  await expect.poll(() => phone.shared).toHaveLength(4)
  // If the picture fails to load, the app's logo takes its place.
  await page.route('**/card-rating.png', (route) => route.fulfill({ status: 404 }))
  await app.open('/pages/workspace/teamwork/items/rate/index?projectCode=XM2001&communityId=3001')
  await app.tap('分享')
  await expect.poll(() => phone.shared).toHaveLength(5)

  // Thumbnails must arrive as JPEG data. The pattern doesn't tell the card's picture from the
  // logo, so the last two expected entries are alike.
  const picture = expect.stringMatching(/^data:image\/jpeg;base64,/)
  const card = { scene: 0, type: 'miniprogram', miniProgramUsername: 'gh_org2001' }
  // `toMatchObject` also compares the length of an array, so an additional share would fail here.
  // The first entry must hold a web address, although the server's answer above held the picture
  // itself as a data URL.
  expect(phone.shared).toMatchObject([
    { scene: 0, type: 'image', imageUrl: expect.stringMatching(/^https?:\/\/api\.example\.com\/.+\.png$/) },
    { scene: 0, type: 'text', text: expect.stringContaining('您好，邀请您填写') },
    { scene: 0, type: 'link', title: '流程进度分享', link: expect.stringContaining('LC1001'), thumbUrl: picture },
    { ...card, thumbUrl: picture },
    { ...card, thumbUrl: picture },
  ])
})

// Either the plugin is absent, or it is there and the build has no WeChat settings; the user gets
// the same message.
for (const [lack, options] of [
  ['the plugin', { missing: ['CapacitorWechat'] }],
  ['a WeChat id', { build: 'plain' }],
] as const) {
  test(`without ${lack} a share shows that this phone doesn't support it`, async ({ install }) => {
    const app = await install(options)
    await app.login()
    await app.showsHome()
    await app.open('/pages/workspace/manage/community/index')
    await app.card('锦绣江南花园三期').getByText('分享').click()
    await expect(app.page.getByText('当前设备不支持此功能')).toBeVisible()
  })
}

test('an iPhone logs in with Apple', async ({ install }) => {
  const app = await install({ ios: true })
  const { page, phone } = app
  await app.start()
  await app.top.getByRole('checkbox').click({ position: { x: 10, y: 10 } })
  // `null` stands for a user who cancels. The second attempt on the same page then has to work
  // without another tick of the checkbox.
  phone.appleUser = null
  await app.tap('Apple 登录')
  await expect(page.getByText('您已取消授权请求')).toBeVisible()
  phone.appleUser = 'known'
  await app.tap('Apple 登录')
  await app.showsHome()
  const [{ body }] = await app.requests('/sec/login/apple/quick/ma')
  expect(body).toMatchObject({ openId: 'known', authorizationCode: 'apple-code', identityToken: 'apple-token', realUserStatus: 2 })
  expect(body).toMatchObject({ familyName: '沈', giveName: '嘉宁', givenName: '嘉宁' })
})
