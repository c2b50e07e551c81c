import type { Locator } from '@playwright/test'
import { expect, test } from './support'

test.use({
  launchOptions: ({ launchOptions }, use) =>
    use({ ...launchOptions, args: [...launchOptions.args!, '--blink-settings=minimumFontSize=18'] }),
})

for (const size of ['100%', '140%'])
  test(`icons fill their boxes in a browser that draws text at ${size} and never small`, async ({ app, page }) => {
    await page.addInitScript((textSize) => {
      const follow = () => document.body.style.setProperty('-webkit-text-size-adjust', textSize)
      document.addEventListener('readystatechange', follow, { once: true })
    }, size)
    await app.login()
    await expect(app.page.locator('.app-tile').first()).toBeVisible()
    const icons = await app.top.locator('[class*=i-ph-]:visible').evaluateAll((all) =>
      all.map((icon) => {
        const { width, transform } = getComputedStyle(icon, '::before')
        const drawn = parseFloat(width) * new DOMMatrix(transform).a
        return { box: icon.getBoundingClientRect().width, drawn }
      }),
    )
    expect(new Set(icons.map(({ box }) => box)).size).toBeGreaterThan(2)
    for (const { box, drawn } of icons) expect(Math.abs(drawn - box)).toBeLessThan(0.5)

    // Nor does an icon stretch the line that it ends.
    await app.open('/pages/workspace/manage/community/modifyCommunity?id=3001')
    const pencil = app.top.getByRole('button', { name: '修改地区' })
    await expect(pencil).toBeVisible()
    expect((await pencil.boundingBox())!.height).toBeLessThan(32)

    // Nor is a text cut that has too little room beside others: an amount before its unit, the last of five tabs.
    await page.setViewportSize({ width: 360, height: 640 })
    await app.open('/pages/workspace/good/settings/call/index?goodsCode=GO2001&superCode=VS1201&goodsType=1000&cId=3031')
    const widths = (text: Locator) => text.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)
    expect(await widths(app.top.getByLabel('结算金额'))).toBe(0)
    await app.open('/pages/workspace/process/infoSetting?code=XM2001')
    const tabs = app.top.getByRole('tab')
    await expect(tabs).toHaveCount(5)
    for (const tab of await tabs.all()) expect(await widths(tab)).toBe(0)
  })
