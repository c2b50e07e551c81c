import type { Browser, Page } from '@playwright/test'

/** A phone of this kind is what most people at the door hold. */
export const phone = { viewport: { width: 390, height: 844 }, deviceScaleFactor: 2, hasTouch: true, isMobile: true, locale: 'zh-CN', timezoneId: 'Asia/Shanghai' }

export async function slowDown(page: Page, rate = 4) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate })
}

export interface StartFigures {
  scriptKiB: number
  firstPaintMs: number
  loginPageMs: number
}

/** A first start: nothing is in the browser's cache. */
export async function measureStart(browser: Browser, address: string): Promise<StartFigures> {
  const context = await browser.newContext(phone)
  const page = await context.newPage()
  await slowDown(page)
  await page.goto(address)
  await page.getByPlaceholder('请输入您的手机号').waitFor()
  const figures = await page.evaluate(() => {
    const field = document.querySelector<HTMLInputElement>('input[placeholder="请输入您的手机号"]')!
    const scripts = performance.getEntriesByType('resource').filter(({ name }) => name.split('?')[0].endsWith('.js')) as PerformanceResourceTiming[]
    return {
      scriptKiB: scripts.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) / 1024,
      firstPaintMs: performance.getEntriesByName('first-contentful-paint')[0].startTime,
      loginPageMs: field ? performance.now() : NaN,
    }
  })
  await context.close()
  return figures
}

/** From a tap to the first frame of the page that it opens, its script included the first time. Runs in an app with a session. */
export async function measurePush(page: Page, appName: string): Promise<number> {
  const tile = page.locator('.page-frame:not(.page-frame--hidden)').getByText(appName, { exact: true }).first()
  await tile.waitFor()
  return tile.evaluate(async (element) => {
    const frames = () => document.querySelectorAll('.page-frame:not(.page-frame--hidden)')
    const before = frames()[0]
    const start = performance.now()
    ;(element as HTMLElement).click()
    const frame = () => new Promise((resolve) => requestAnimationFrame(resolve))
    while (frames()[0] === before || !frames()[0]?.childElementCount) await frame()
    // This frame is drawn as soon as its callbacks are through; the next message comes after that.
    const drawn = new MessageChannel()
    await new Promise((resolve) => {
      drawn.port1.onmessage = resolve
      drawn.port2.postMessage('')
    })
    return performance.now() - start
  })
}
