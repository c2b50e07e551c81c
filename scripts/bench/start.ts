import type { Browser, Page } from '@playwright/test'

/** Settings for a browser that plays a common phone. */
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

interface ScriptFigures {
  files: number
  scriptKiB: number
}

/**
 * Returns the number of scripts that the page has loaded, and their compressed size. Runs in the page. Most scripts are fetched first
 * and then imported from the cache, so the browser lists them twice.
 */
function loadedScripts(): ScriptFigures {
  const scripts = (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).filter(({ name }) => name.endsWith('.js'))
  const sizes = [...new Map(scripts.map(({ name, encodedBodySize }) => [name, encodedBodySize])).values()]
  return { files: sizes.length, scriptKiB: sizes.reduce((sum, size) => sum + size, 0) / 1024 }
}

/**
 * Waits until the splash screen has gone and at least `count` elements match the selector, and returns the time since the start of the
 * page. Looks with every frame: `waitFor` would notice the elements up to half a second late.
 */
async function timeUntilShown(page: Page, selector: string, count = 1): Promise<number> {
  const shown = await page.waitForFunction(
    (wanted) =>
      !document.getElementById('splash') && document.querySelectorAll(wanted.selector).length >= wanted.count && performance.now(),
    { selector, count },
  )
  return Number(await shown.jsonValue())
}

interface StartFigures extends ScriptFigures {
  firstPaintMs: number
  loginPageMs: number
}

/** Measures a first start, with an empty browser cache. */
export async function measureStart(browser: Browser, address: string): Promise<StartFigures> {
  const context = await browser.newContext(phone)
  const page = await context.newPage()
  await slowDown(page)
  await page.goto(address, { waitUntil: 'commit' })
  const loginPageMs = await timeUntilShown(page, '[placeholder="请输入您的手机号"]')
  const firstPaintMs = await page.evaluate(() => performance.getEntriesByName('first-contentful-paint')[0].startTime)
  const scripts = await page.evaluate(loadedScripts)
  await context.close()
  return { firstPaintMs, loginPageMs, ...scripts }
}

interface ReturnFigures extends ScriptFigures {
  appsMs: number
}

/** Measures a start with a session after an update, with an empty browser cache and on a weak line. */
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
  // Browsers list only 250 files by default.
  await page.addInitScript(() => performance.setResourceTimingBufferSize(1000))
  await page.reload({ waitUntil: 'commit' })
  const appsMs = await timeUntilShown(page, '.app-tile', 2)
  return { appsMs, ...(await page.evaluate(loadedScripts)) }
}

interface PushFigures extends ScriptFigures {
  openMs: number
}

/**
 * Measures the time from a tap to the first frame of the page that opens. The first time includes the page's script. Needs an app with
 * a session.
 */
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
    // The frame is drawn right after its callbacks, and the next message arrives after that.
    const drawn = new MessageChannel()
    await new Promise((resolve) => {
      drawn.port1.onmessage = resolve
      drawn.port2.postMessage('')
    })
    return performance.now() - start
  })
  return { openMs, ...(await page.evaluate(loadedScripts)) }
}
