import { type App, expect, test } from './support'
import { inTheHand } from './inTheHand'

interface Change {
  /** Address of the page from which the change is made. The test goes back to this page before the response. */
  below: string
  /** Makes the change, starting on the page `below`. */
  make: (app: App) => Promise<unknown>
  /** Path of the request that sends the change. */
  path: string
  /** Checks that the app shows the change. */
  shows: (app: App) => Promise<unknown>
}

interface Module {
  phone?: string
  /** Stores data that the tested pages need. */
  prepare?: (app: App) => Promise<unknown>
  /** Addresses of the tested pages. They need no data from other pages, except the data that `prepare` stores. */
  pages: string[]
  /** Page, path of the request that fills the page, and text or name of a picture that the page can't show before the response. */
  loads?: [page: string, path: string, text: string | RegExp][]
  changes?: Record<string, Change>
}

/** Tests a module for common faults. Example: `habits('owners', { pages: ['/pages/…'] })`. */
export function habits(name: string, { phone, prepare, pages, loads = [], changes = {} }: Module): void {
  async function begin(app: App) {
    await app.login(phone)
    await prepare?.(app)
    await app.allLoaded()
  }

  test.describe(`${name}: habits`, () => {
    test('on a small phone nothing is cut, nameless or too small to tap', async ({ app, page }) => {
      test.slow()
      // The window is as long as the longest page, so that the check covers the whole page.
      await page.setViewportSize({ width: 360, height: 3800 })
      await begin(app)
      for (const address of pages) {
        await app.open(address)
        await app.allLoaded()
        expect.soft(await app.route(), address).toBe(address.replace(/^\/|\?.*/g, ''))
        expect.soft(await app.top.innerText(), address).not.toMatch(/页面显示出错了|功能建设中|重新加载|返回重新选择/)
        expect.soft(await inTheHand(app), address).toEqual([])
      }
    })

    for (const [address, path, text] of loads) {
      test(`a request that hangs doesn't delay the next request: ${path}`, async ({ app }) => {
        await begin(app)
        const before = (await app.requests(path)).length
        await app.next({ path, hold: true })
        await app.open(address)
        await expect.poll(() => app.requests(path)).toHaveLength(before + 1)
        await app.allLoaded({ held: 1 })
        const filled = app.top.getByText(text).or(app.top.getByAltText(text)).first()
        expect(await filled.count(), 'the text comes with the response').toBe(0)
        await app.pressBack()
        await app.open(address)
        await expect(filled).toBeVisible()
        await app.release()
      })
    }

    for (const [what, { below, make, path, shows }] of Object.entries(changes)) {
      test(`back before the response: ${what}`, async ({ app }) => {
        await begin(app)
        await app.open(below)
        const route = await app.route()
        await app.next({ path, hold: true })
        await make(app)
        await expect.poll(() => app.requests(path)).toHaveLength(1)
        while ((await app.route()) !== route) await app.pressBack()
        await app.release()
        await shows(app)
        expect(await app.requests(path)).toHaveLength(1)
      })
    }
  })
}
