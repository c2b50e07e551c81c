/*
 * Runs the benchmarks one after another and prints a small table for each. One server and one
 * Chromium serve most of them, and `withSession` gives each run a logged-in page in a context of
 * its own. `repeat` reduces several runs to medians, which `print` rounds and aligns. The records
 * and findings need a second server with the end-to-end build, and launch browsers of their own.
 * Measurements never overlap, so they don't compete for the processor.
 */
import { join } from 'node:path'
import { type Browser, chromium, type Page } from '@playwright/test'
import { startServer } from '../../tests/server'
import { App } from '../../tests/support'
import { measureCamera } from './camera'
import { measureHouse } from './houses'
import { measureOwners } from './owners'
import { measureFindings, measureRecords } from './records'
import { measurePush, measureReturn, measureStart, phone, slowDown } from './start'
import { measureFormTyping } from './supervision'
import { measureTyping } from './survey'

const RUNS = 5
const LIMIT_MS = 180_000

/**
 * Sorts a copy, so the caller's order stays. With an even count it takes the upper of the two
 * middle values: of 2, 4, 6 and 9 it returns 6.
 */
const median = (values: number[]) => values.slice().sort((one, other) => one - other)[Math.floor(values.length / 2)]

/** Returns the median of each figure over several runs. */
async function repeat<Figures extends object>(measure: () => Promise<Figures>, runs = RUNS): Promise<Figures> {
  const all: Figures[] = []
  for (let run = 0; run < runs; run++) all.push(await measure())
  // The first run supplies the names for all runs. Each figure gets its own median, so one result
  // can mix figures of different runs. Figures must be numeric: `Number` would turn other text
  // into NaN.
  const keys = Object.keys(all[0]) as (keyof Figures)[]
  return Object.fromEntries(keys.map((key) => [key, median(all.map((figures) => Number(figures[key])))])) as Figures
}

function print(title: string, lines: [name: string, value: number | string, unit?: string][]) {
  console.log(`\n${title}`)
  for (const [name, value, unit = ''] of lines) {
    // Numbers are rounded to one decimal: 12.34 becomes 123.4, then 123, then 12.3. Text is
    // printed as it stands.
    console.log(`  ${name.padEnd(46)}${(typeof value === 'number' ? String(Math.round(value * 10) / 10) : value).padStart(12)} ${unit}`)
  }
}

async function withSession<Result>(browser: Browser, server: string, measure: (page: Page) => Promise<Result>): Promise<Result> {
  // A new context shares no storage or cache with earlier runs, so each run has to log in again.
  const context = await browser.newContext(phone)
  const page = await context.newPage()
  await new App(page, server).login()
  // Closes the page after three minutes. Otherwise a measurement could wait forever for something that the app no longer shows.
  const limit = setTimeout(() => void context.close(), LIMIT_MS)
  // The timer is cleared on failure too, or it would keep the process alive for up to three
  // minutes. As the callback returns the closing promise, the next run starts only after this
  // context has gone.
  return measure(page).finally(() => {
    clearTimeout(limit)
    return context.close()
  })
}

export async function run() {
  // Expects a finished build in `dist` below the working directory.
  const server = await startServer(join(process.cwd(), 'dist'), { BACKEND_HOUSEHOLDS: '5000' })
  // The two switches supply an artificial camera picture and grant access to it without a prompt.
  const browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH || undefined,
    args: ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'],
  })
  try {
    console.log(`Medians of ${RUNS} runs, CPU slowed four times`)
    const start = await repeat(() => measureStart(browser, server.address))
    print('First start', [
      ['scripts before the login page is drawn, gzip', start.scriptKiB, 'KiB'],
      ['first paint', start.firstPaintMs, 'ms'],
      ['login page ready', start.loginPageMs, 'ms'],
    ])

    const back = await repeat(() => withSession(browser, server.address, measureReturn))
    print('A start with a session, on a weak line (300 ms, 1.6 Mbit)', [
      ['scripts until the apps show', back.files],
      ['their size, gzip', back.scriptKiB, 'KiB'],
      ['apps shown', back.appsMs, 'ms'],
    ])

    const push = await repeat(() =>
      withSession(browser, server.address, async (page) => {
        await slowDown(page)
        // Scripts of the apps on the home tab are fetched ahead, so an app from the full list is measured.
        await page.getByText('更多应用').click()
        const first = await measurePush(page, '兑换审核')
        // Goes back to the full list, because `measurePush` looks for the tile on the visible
        // page.
        await page.evaluate(() => window.phone.pressKey(4))
        const again = await measurePush(page, '兑换审核')
        return { first: first.openMs, scriptKiB: first.scriptKiB, again: again.openMs }
      }),
    )
    print('From a tap to the pushed page’s first frame', [
      ['first time, its script included', push.first, 'ms'],
      ['that script and what it needs, gzip', push.scriptKiB, 'KiB'],
      ['again', push.again, 'ms'],
    ])

    // `measureOwners` receives only the page, so its default of 50 pages applies.
    const owners = await repeat(() => withSession(browser, server.address, measureOwners), 3)
    print(`A community of ${owners.households} households`, [
      ['from the tap to its first rows', owners.openMs, 'ms'],
      ['a search', owners.searchMs, 'ms'],
      ['adding a page: pages 2 to 11', owners.firstPagesMs, 'ms'],
      [`adding a page: the last ten up to ${owners.pages}`, owners.lastPagesMs, 'ms'],
      ['longest frame while scrolling there', owners.longestFrameMs, 'ms'],
    ])

    const house = await repeat(() => withSession(browser, server.address, measureHouse), 3)
    print(`A canvass of ${house.houses} houses`, [[`from the tap on a house of page ${house.pages} to its detail`, house.openMs, 'ms']])

    const sheet = await repeat(() => withSession(browser, server.address, (page) => measureTyping(page, server.address)), 3)
    print(`A survey of ${sheet.questions} questions with display logic`, [
      ['from a typed character to its frame', sheet.typeMs, 'ms'],
      ['the slowest', sheet.slowestMs, 'ms'],
    ])

    const form = await repeat(() => withSession(browser, server.address, (page) => measureFormTyping(page, server.address)), 3)
    print(`A supervision form of ${form.items} items with display logic`, [
      ['from a typed character to its frame', form.typeMs, 'ms'],
      ['the slowest', form.slowestMs, 'ms'],
    ])

    const withTestPages = await startServer(join(process.cwd(), 'dist/e2e'))
    // Passes the browser type instead of the open browser, because each run launches its own with
    // a profile on the disk.
    const records = await repeat(() => measureRecords(chromium, withTestPages.address), 3)
    // `loadMs` is the time for one record, so it is multiplied: 0.5 ms for each of 200 records
    // prints as 100 ms.
    print(`${records.records} inspection results on the phone`, [
      ['saving one', records.saveMs, 'ms'],
      ['longest frame while they are saved', records.saveFrameMs, 'ms'],
      ['loading them all again', records.loadMs * records.records, 'ms'],
      ['longest frame meanwhile', records.loadFrameMs, 'ms'],
    ])

    // Not wrapped in `repeat`, since `measureFindings` itself picks the middle one of three runs.
    const findings = await measureFindings(chromium, withTestPages.address).finally(withTestPages.stop)
    print(`${findings.findings} findings with ${findings.photos} photos wait on the phone`, [
      ['from the tap to the first of them', findings.openMs, 'ms'],
      ['longest frame until the end of their list', findings.longestFrameMs, 'ms'],
    ])

    const camera = await withSession(browser, server.address, (page) => measureCamera(page))
    print(`Camera: ${camera.shots} photos of ${camera.photoPixels}`, [
      ['from the shutter to the thumbnail', camera.shutterToThumbnailMs, 'ms'],
      ['the slowest', camera.slowestMs, 'ms'],
      ['photos', camera.photosMb, 'MB'],
      ['growth of the heap', camera.heapGrowthMb, 'MB'],
      ['growth of the process', camera.processGrowthMb ?? 'unknown', 'MB'],
    ])
  } finally {
    await browser.close()
    server.stop()
  }
}
