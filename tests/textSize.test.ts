import type { Locator } from '@playwright/test'
import { expect, test } from './support'

test.use({
  launchOptions: ({ launchOptions }, use) =>
    use({ ...launchOptions, args: [...launchOptions.args!, '--blink-settings=minimumFontSize=18'] }),
})

/** Returns the widths of the icons' boxes and of the icons in them. */
const sizes = (icons: Locator) =>
  icons.evaluateAll((all) =>
    all.map((icon) => {
      const { width, transform } = getComputedStyle(icon, '::before')
      const scale = transform === 'none' ? 1 : new DOMMatrix(transform).a
      return { box: icon.getBoundingClientRect().width, drawn: parseFloat(width) * scale }
    }),
  )

for (const size of ['100%', '140%'])
  test(`icons fill their boxes in a browser that shows text at ${size} and with a minimum size`, async ({ app, page }) => {
    await page.addInitScript((textSize) => {
      const follow = () => document.body.style.setProperty('-webkit-text-size-adjust', textSize)
      document.addEventListener('readystatechange', follow, { once: true })
    }, size)
    await app.login()
    await expect(app.page.locator('.app-tile').first()).toBeVisible()
    const icons = await sizes(app.top.locator('[class*=i-ph-]:visible'))
    expect(new Set(icons.map(({ box }) => box)).size).toBeGreaterThan(2)
    for (const { box, drawn } of icons) expect(Math.abs(drawn - box)).toBeLessThan(0.5)

    // An icon at the end of a line doesn't increase the line's height.
    await app.open('/pages/workspace/manage/community/modifyCommunity?id=3001')
    const pencil = app.top.getByRole('button', { name: '修改地区' })
    await expect(pencil).toBeVisible()
    expect((await pencil.boundingBox())!.height).toBeLessThan(32)

    // Texts with little room aren't cut: an amount before its unit, the last of five tabs.
    await page.setViewportSize({ width: 360, height: 640 })
    await app.open('/pages/workspace/good/settings/call/index?goodsCode=GO2001&superCode=VS1201&goodsType=1000&cId=3031')
    const widths = (text: Locator) => text.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)
    expect(await widths(app.top.getByLabel('结算金额'))).toBe(0)
    await app.open('/pages/workspace/process/infoSetting?code=XM2001')
    const tabs = app.top.getByRole('tab')
    await expect(tabs).toHaveCount(5)
    for (const tab of await tabs.all()) expect(await widths(tab)).toBe(0)

    // A duration doesn't break before its unit, and a short link doesn't break at all.
    await app.open('/pages/workspace/teamwork/schedule/detail?code=RC1001')
    const lines = (text: Locator) =>
      text.evaluate((element) => {
        const range = document.createRange()
        range.selectNodeContents(element)
        return range.getClientRects().length
      })
    expect(await lines(app.top.getByText('0.7小时', { exact: true }))).toBe(1)
    expect(await lines(app.top.locator('.car-use').getByRole('button', { name: '详情' }))).toBe(1)

    // A tick fits into its box, an icon is in the middle of its button, and chips leave room for the button beside them.
    await app.open('/pages/workspace/process/create')
    await expect(app.top.getByRole('checkbox')).toBeVisible()
    const [tick] = await sizes(app.top.locator('.van-checkbox .van-icon'))
    expect(tick!.drawn).toBeLessThan(tick!.box)
    await app.open('/pages/workspace/vote/offline/index?code=VS1201')
    await expect(app.top.getByRole('button', { name: '确认', exact: true })).toBeInViewport({ ratio: 1 })
    const middle = async (part: Locator) => {
      const { y, height } = (await part.boundingBox())!
      return y + height / 2
    }
    const scan = app.top.getByRole('button', { name: '扫码' })
    expect(Math.abs((await middle(scan)) - (await middle(scan.locator('i'))))).toBeLessThan(1)
  })
