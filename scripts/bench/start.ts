import type { Browser, Page } from '@playwright/test'

/** A phone of this kind is what most people at the door hold. */
export const phone = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  hasTouch: true,
  isMobile: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
}

export async function slowDown(page: Page, rate = 4) {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate })
}

export interface ScriptFigures {
  files: number
  scriptKiB: number
}

/** Runs in the page: its scripts so far, as they came over the line. Most are fetched first and then imported from the cache. */
function loadedScripts(): ScriptFigures {
  const scripts = (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).filter(({ name }) => name.endsWith('.js'))
  const sizes = [...new Map(scripts.map(({ name, encodedBodySize }) => [name, encodedBodySize])).values()]
  return { files: sizes.length, scriptKiB: sizes.reduce((sum, size) => sum + size, 0) / 1024 }
}

export interface StartFigures extends ScriptFigures {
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
  const figures = await page.evaluate(() => ({
    firstPaintMs: performance.getEntriesByName('first-contentful-paint')[0].startTime,
    loginPageMs: performance.now(),
  }))
  const scripts = await page.evaluate(loadedScripts)
  await context.close()
  return { ...figures, ...scripts }
}

export interface ReturnFigures extends ScriptFigures {
  appsMs: number
}

/** A start with a session after an update: nothing is in the browser's cache, and the line is a weak one. */
export async function measureReturn(page: Page): Promise<ReturnFigures> {
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Network.enable')
  await devtools.send('Network.clearBrowserCache')
  const bytesPerSecond = 1.6e6 / 8
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 300,
    downloadThroughput: bytesPerSecond,
    uploadThroughput: bytesPerSecond,
  })
  await slowDown(page)
  // Browsers note 250 files unless told otherwise.
  await page.addInitScript(() => performance.setResourceTimingBufferSize(1000))
  await page.reload({ waitUntil: 'commit' })
  await page.locator('.app-tile').nth(1).waitFor()
  const appsMs = await page.evaluate(() => performance.now())
  return { appsMs, ...(await page.evaluate(loadedScripts)) }
}

export interface PushFigures extends ScriptFigures {
  openMs: number
}

/** From a tap to the first frame of the page that it opens, its script included the first time. Runs in an app with a session. */
export async function measurePush(page: Page, appName: string): Promise<PushFigures> {
  const tile = page.locator('.page-frame:not(.page-frame--hidden)').getByText(appName, { exact: true }).first()
  await tile.waitFor()
  const openMs = await tile.evaluate(async (element) => {
    performance.clearResourceTimings()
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
  return { openMs, ...(await page.evaluate(loadedScripts)) }
}
