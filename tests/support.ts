import { createHash } from 'node:crypto'
import { join } from 'node:path'
import { expect, type Page, type Request, test as base } from '@playwright/test'
import type { BrowserPhone } from '../src/device/browser/phone'
import { clockOffset, shiftClock, shiftedNode } from './clock'
import { startServer } from './server'

export { expect }

declare global {
  interface Window {
    phone: BrowserPhone
  }
}

/** Build under test. `BUILD=… npx playwright test` tests another build. */
export const buildFolder = process.env.BUILD ?? join(import.meta.dirname, '../dist/e2e')

export const demoPassword = 'abc12345'

/** The app as a user sees it, with the control calls of its local backend. */
export class App {
  private pressedAt = 0
  private readonly openRequests = new Set<Request>()
  private lastRequestAt = 0

  constructor(
    readonly page: Page,
    readonly server: string,
  ) {
    const noteEnd = (request: Request) => {
      this.openRequests.delete(request)
      this.lastRequestAt = Date.now()
    }
    page
      .on('request', (request) => this.openRequests.add(request))
      .on('requestfinished', noteEnd)
      .on('requestfailed', noteEnd)
  }

  /** Opens the app: at the login page, or where the stored session leads. */
  async start(address = '/') {
    await this.page.goto(this.server + address)
    await expect(this.page.locator('#splash')).toHaveCount(0)
  }

  /** Opens the app with a stored session, which is quicker than typing the login. */
  async login(phone = '13800000001', address = '/') {
    const password = createHash('md5').update(demoPassword).digest('hex')
    const { data: token } = await this.call('/sec/login/direct/ma', { phone, password, clientCode: 'e2e' })
    // Stores the user's rights, too. A page that is opened by its address would otherwise use the rights of the user before.
    const granted = await fetch(`${this.server}/sec/ma/user/apps/list`, { headers: { 'X-Token': token } }).then((answer) => answer.json())
    const apps = granted.data.groups.flatMap((group: { apps: object[] }) => group.apps)
    // Leaves the app first: an address that differs only after its "#" wouldn't start it again.
    await this.page.goto('about:blank')
    const session = await this.page.addInitScript(
      (stored) => {
        for (const [key, value] of Object.entries(stored)) localStorage.setItem(`corvane:${key}`, JSON.stringify(value))
      },
      { token, APP_USER_FUNC_INFO: apps },
    )
    await this.start(address)
    await session.dispose()
  }

  /** Opens a page above the others, or switches to a tab. */
  async open(address: string) {
    await this.page.evaluate((target) => window.phone.open(target).then(() => undefined), address)
  }

  /** The page on top. The pages below it are hidden but still mounted. */
  get top() {
    return this.page.locator('.page-frame:not(.page-frame--hidden)')
  }

  /** The title in the bar of the page on top. */
  get title() {
    return this.top.getByRole('heading', { level: 1 })
  }

  /** Returns the card of a record by its heading. */
  card(name: string) {
    return this.top.locator('.card').filter({ has: this.page.getByRole('heading', { name, exact: true }) })
  }

  /** Taps the button with this name. */
  tap(name: string) {
    return this.top.getByRole('button', { name, exact: true }).click()
  }

  /** Waits until the toast about a lost response has shown and gone. */
  async saidUnanswered() {
    const failed = this.page.getByRole('status').getByText('网络异常，请检查网络后重试')
    await expect(failed).toBeVisible()
    await expect(failed).toBeHidden()
  }

  /**
   * Waits until there has been no open request for half a second, except requests that the test is holding. The half second begins with
   * this call at the earliest, because the last tap may not have sent anything yet. (The browser's own "network idle" comes only once
   * for each start.)
   */
  async allLoaded({ held = 0 } = {}) {
    const calledAt = Date.now()
    const isQuiet = () => this.openRequests.size <= held && Date.now() - Math.max(calledAt, this.lastRequestAt) > 500
    await expect.poll(isQuiet, { intervals: [100] }).toBe(true)
  }

  /** Chooses these rows on the wheels of the sheet that has just opened, and confirms. */
  async turnWheels(...rows: string[]) {
    const sheet = this.top.getByRole('dialog').filter({ has: this.page.locator('.van-picker') })
    await expect(sheet).toBeVisible()
    // Most rows are above or below the visible part.
    for (const row of rows) await sheet.locator('.van-picker-column__item').getByText(row, { exact: true }).dispatchEvent('click')
    await this.tap('确认')
  }

  /** Returns the routes of the open pages, from the bottom. */
  pages(): Promise<string[]> {
    return this.page.evaluate(() => window.phone.pages())
  }

  /** Returns the route of the page on top. */
  async route(): Promise<string> {
    return (await this.pages()).pop()!
  }

  /** Returns the value that the app stores under a key, or null. */
  stored(key: string) {
    return this.page.evaluate((name) => JSON.parse(localStorage.getItem(`corvane:${name}`) ?? 'null'), key)
  }

  /** Returns the calls that the app has made to a service of the phone. */
  asked(service: string) {
    return this.page.evaluate((name) => window.phone.calls.filter((call) => call.service === name), service)
  }

  /** Presses the back key, long enough after the last press that the two don't count as one. */
  async pressBack() {
    await this.page.waitForTimeout(this.pressedAt + 400 - Date.now())
    await this.page.evaluate(() => window.phone.pressKey(4))
    this.pressedAt = Date.now()
  }

  /** Goes back from a form, and drops the entries that aren't stored. */
  async leaveUnsaved() {
    await this.pressBack()
    await this.tap('直接退出')
  }

  /** Drags the captcha's slider along this part of its way. */
  async slide(part = 1) {
    const handle = (await this.page.locator('#captcha-handle').boundingBox())!
    const track = (await this.page.locator('.captcha-track').boundingBox())!
    const [x, y] = [handle.x + handle.width / 2, handle.y + handle.height / 2]
    await this.page.mouse.move(x, y)
    await this.page.mouse.down()
    await this.page.mouse.move(x + (track.width - handle.width) * part, y, { steps: 4 })
    await this.page.mouse.up()
  }

  /** Leaves the phone untouched until this time, in Shanghai time. */
  async sleepUntil(time: string) {
    await this.page.evaluate(() => void (window.phone.away = true))
    await this.page.clock.setSystemTime(new Date(`${time}+08:00`))
    await this.page.evaluate(() => void (window.phone.away = false))
  }

  /** Draws a line on the signature pad of the page on top. */
  async sign() {
    const pad = (await this.top.locator('canvas').boundingBox())!
    const { mouse } = this.page
    await mouse.move(pad.x + 200, pad.y + 60)
    await mouse.down()
    await mouse.move(pad.x + 80, pad.y + 240, { steps: 6 })
    await mouse.up()
  }

  /** Swipes across the page, to the left if `across` is below 0. */
  async swipe(across: number, height = 300) {
    const { mouse } = this.page
    await mouse.move(195 - across / 2, height)
    await mouse.down()
    await mouse.move(195 + across / 2, height + 4, { steps: 4 })
    await mouse.up()
  }

  /** Returns the code from the last SMS to a number. */
  async smsCode(phone: string): Promise<string> {
    const sent: { phone: string; validCode: string }[] = await fetch(`${this.server}/_backend/sms`).then((answer) => answer.json())
    return sent.filter((sms) => sms.phone === phone).pop()!.validCode
  }

  /**
   * Orders a delay, a failure or a given response for the next calls of a path. The app repeats a lost request once if the request
   * looks at the present state before a change, or the outcome after a lost response. To lose such a look, set `times: 2`.
   */
  async next(order: {
    path: string
    method?: string
    times?: number
    wait?: number
    hold?: boolean
    drop?: boolean
    status?: number
    body?: unknown
    code?: string
    msg?: string
  }) {
    await this.call('/_backend/next', order)
  }

  /** Lets the calls go on that `next({ hold: true })` has stopped. */
  async release() {
    await this.call('/_backend/release')
  }

  /** Returns the API requests of a path since the test began, the oldest first. */
  async requests(path: string): Promise<
    {
      method: string
      path: string
      query: Record<string, string>
      body: Record<string, unknown>
      headers: Record<string, string>
      at: number
    }[]
  > {
    const response = await fetch(`${this.server}/_backend/requests?path=${encodeURIComponent(path)}`)
    return response.json()
  }

  async call(path: string, body: unknown = {}) {
    const response = await fetch(this.server + path, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    })
    return response.json().catch(() => undefined)
  }
}

/** Makes an iPhone report each click as the first, also the second click of a double tap, as WebKit does. Runs in the page. */
function reportSingleClicks() {
  const { get } = Object.getOwnPropertyDescriptor(UIEvent.prototype, 'detail')!
  // `webkit` is the bridge of an iPhone's package.
  const isIphone = () => 'webkit' in window || window.phone?.kind === 'ios'
  Object.defineProperty(UIEvent.prototype, 'detail', {
    get(this: UIEvent) {
      const detail: number = get!.call(this)
      return isIphone() ? Math.min(detail, 1) : detail
    },
  })
}

export const test = base.extend<{ app: App }, { server: string }>({
  browser: [
    async ({ browser }, use) => {
      browser.on('context', async (context) => {
        await context.addInitScript(shiftClock, clockOffset)
        await context.addInitScript(reportSingleClicks)
      })
      await use(browser)
    },
    { scope: 'worker' },
  ],

  // Tests run side by side, so each worker has its own server.
  server: [
    async ({}, use) => {
      const server = await startServer(buildFolder, { NODE_OPTIONS: shiftedNode })
      await use(server.address)
      server.stop()
    },
    { scope: 'worker' },
  ],

  app: async ({ page, server }, use) => {
    await fetch(`${server}/_backend/reset`, { method: 'POST' })
    // A sheet that is closing often has the same buttons as the next sheet, so taps and checks wait until the first sheet has gone.
    await page.addLocatorHandler(page.locator('[class*=-leave-active]:visible').first(), async () => {})
    await use(new App(page, server))
  },
})
