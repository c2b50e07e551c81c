import { type App, expect, test } from './support'
import { inTheHand } from './inTheHand'

interface Change {
  /** Address of the page below the form. In the end this page has to show the change. */
  below: string
  /** Opens the form from the page `below`, and sends the change. */
  make: (app: App) => Promise<unknown>
  /** Path of the request that sends the change. */
  path: string
  /** Checks that the page below shows the change. */
  shows: (app: App) => Promise<unknown>
}

interface Module {
  phone?: string
  /** Visits pages that store data for the tested pages. */
  prepare?: (app: App) => Promise<unknown>
  /** Addresses of pages that open without data from other pages. */
  pages: string[]
  /** Page, path of the request that fills the page, and text that the page then shows. */
  loads?: [page: string, path: string, text: string | RegExp][]
  changes?: Record<string, Change>
}

/** Tests a module for common faults. Each module's test file has a call such as `habits('owners', { pages: ['/pages/…'] })`. */
export function habits(name: string, { phone, prepare, pages, loads = [], changes = {} }: Module): void {
  async function begin(app: App) {
    await app.login(phone)
    await prepare?.(app)
    await app.allLoaded()
  }

  test.describe(`${name}: habits`, () => {
    test('on a small phone nothing is cut, nameless or too small to tap', async ({ app, page }) => {
      test.slow()
      await page.setViewportSize({ width: 360, height: 640 })
      await begin(app)
      for (const address of pages) {
        await app.open(address)
        await app.allLoaded()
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
        await app.pressBack()
        await app.open(address)
        await expect(app.top.getByText(text).first()).toBeVisible()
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
