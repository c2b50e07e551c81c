import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { BrowserType, Page } from '@playwright/test'
import { App } from '../../tests/support'
import { phone, slowDown } from './start'

interface RecordFigures {
  records: number
  /** Time for each record. */
  saveMs: number
  loadMs: number
  /** Longest time for which the screen stood still meanwhile. */
  saveFrameMs: number
  loadFrameMs: number
}

/**
 * Opens a page that keeps records on the phone, and measures there. The server delivers the build of the end-to-end tests, which has
 * such pages. The browser gets a profile on the disk: without a profile its files are many times slower.
 */
async function onPhone<Result>(
  browserType: BrowserType,
  server: string,
  address: string,
  measure: (app: App, page: Page) => Promise<Result>,
): Promise<Result> {
  const profile = await mkdtemp(join(tmpdir(), 'records-'))
  const context = await browserType.launchPersistentContext(profile, { ...phone, executablePath: process.env.CHROMIUM_PATH || undefined })
  try {
    const page = await context.newPage()
    const app = new App(page, server)
    await app.login()
    await app.open(address)
    return await measure(app, page)
  } finally {
    await context.close()
    await rm(profile, { recursive: true, force: true })
  }
}

/** Saves inspection results one by one and loads them again, CPU slowed four times. */
export const measureRecords = (browserType: BrowserType, server: string): Promise<RecordFigures> =>
  onPhone(browserType, server, 'tests/pages/inspection/manyRecords', async (app, page) => {
    await slowDown(page)
    await app.tap('开始')
    const figures = app.top.getByTestId('figures')
    await figures.filter({ hasText: 'records' }).waitFor({ timeout: 600_000 })
    return JSON.parse((await figures.textContent())!)
  })

interface FindingFigures {
  findings: number
  photos: number
  /** From the opening of the list to its first finding. */
  openMs: number
  /** Longest time for which the screen stood still while the list opened and scrolled to its end. */
  longestFrameMs: number
}

/**
 * Opens the list of findings that wait on the phone and scrolls to its end, CPU slowed four times. Returns the figures of one run of
 * three: the run whose longest frame is the median.
 */
export const measureFindings = (browserType: BrowserType, server: string): Promise<FindingFigures> =>
  onPhone(browserType, server, 'tests/pages/inspection/manyFindings', async (app, page) => {
    await app.tap('开始')
    await app.top.getByTestId('saved').filter({ hasText: '300/300' }).waitFor({ timeout: 600_000 })
    await page.evaluate(() => void (window.phone.network = 'none'))
    const list = '/pages/workspace/eval/pat/index?code=XC3001&id=3001&title=消防系统'
    // The first visit loads the page's script. The further visits are measured.
    await app.open(list)
    await app.top.locator('.finding').first().waitFor()
    await slowDown(page)
    const runs: FindingFigures[] = []
    while (runs.length < 3) {
      await app.pressBack()
      runs.push(await page.evaluate(scrollThrough, { list, findings: 300 }))
    }
    return runs.sort((one, other) => one.longestFrameMs - other.longestFrameMs)[1]
  })

/** Opens the list and scrolls to its end. Runs in the page. */
async function scrollThrough({ list, findings }: { list: string; findings: number }): Promise<FindingFigures> {
  const screen = () => document.querySelector('.page-frame:not(.page-frame--hidden)')!
  const cards = () => screen().getElementsByClassName('finding').length
  const start = performance.now()
  let [last, longestFrameMs] = [start, 0]
  const frame = async () => {
    await new Promise((resolve) => requestAnimationFrame(resolve))
    longestFrameMs = Math.max(longestFrameMs, performance.now() - last)
    last = performance.now()
  }
  void window.phone.open(list)
  while (!cards()) await frame()
  await frame()
  const openMs = last - start
  const area = screen().querySelector('[data-page-scroll]')!
  while (cards() < findings || area.scrollTop + area.clientHeight < area.scrollHeight - 1) {
    area.scrollTop += 120
    await frame()
  }
  return { findings: cards(), photos: screen().querySelectorAll('.finding img').length, openMs, longestFrameMs }
}
