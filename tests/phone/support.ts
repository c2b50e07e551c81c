/*
 * Supplies the `install` fixture, with which a test puts a built app on a `NativePhone` and gets a
 * `PackagedApp` to drive it. `PackagedApp` replaces those steps of `App` that work differently in
 * a package: starting, opening a page, going back and waiting for requests. The fixture resets the
 * backend first and removes the phones' files at the end.
 */
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import { App, expect, test as base } from '../support'
import { NativePhone } from './nativePhone'
import { packageOrigin, type PhoneOptions } from './playedPhone'

export { expect }

const builds = {
  /** Build with only `VITE_API_URL` set. */
  plain: join(import.meta.dirname, '../../dist/phone/plain'),
  /** Build with push and WeChat configured, too. */
  configured: join(import.meta.dirname, '../../dist/phone/configured'),
}

/** The app in a phone's package, as a user sees it. */
export class PackagedApp extends App {
  constructor(
    page: Page,
    server: string,
    readonly phone: NativePhone,
  ) {
    super(page, server)
  }

  override async start(address = '/') {
    await this.phone.start(address)
    await expect(this.page.locator('#splash')).toHaveCount(0)
  }

  override async open(address: string) {
    // Changing the hash navigates without reloading the document. The check below ignores the
    // query: for `/a?x=1` it waits for a hash that starts with `#/a`.
    await this.page.evaluate((hash) => void (location.hash = hash), address)
    await expect(this.page).toHaveURL((url) => url.hash.startsWith(`#${address.split('?')[0]}`))
  }

  override async pressBack() {
    await this.phone.pressBack()
  }

  /** Waits for the calls over the bridge, which carries the app's requests, except streams. */
  override async allLoaded() {
    // A quiet bridge alone proves little, since the app may not have sent its first call yet. The
    // result therefore counts only after more than 500 ms.
    const calledAt = Date.now()
    await expect.poll(() => this.phone.isQuiet() && Date.now() - calledAt > 500, { intervals: [100] }).toBe(true)
  }

  async showsHome() {
    await expect(this.top.getByText('更多应用')).toBeVisible()
  }
}

export type Package = Partial<Omit<PhoneOptions, 'build' | 'server'>> & { build?: keyof typeof builds; privacyAgreed?: boolean }

export const test = base.extend<{ install: (options?: Package) => Promise<PackagedApp> }>({
  install: async ({ page, server }, use) => {
    await fetch(`${server}/_backend/reset`, { method: 'POST' })
    const phones: NativePhone[] = []
    await use(async ({ build = 'configured', privacyAgreed = true, ...options } = {}) => {
      // `options` is spread last, so a test can override the Android version and `firebase`.
      const phone = new NativePhone(page, { build: builds[build], server, android: 14, firebase: build === 'configured', ...options })
      phones.push(phone)
      await phone.install()
      if (privacyAgreed) {
        // The script runs in each new document, including frames and foreign pages, so it compares
        // the origin before it writes. It must be registered before the app starts.
        await page.addInitScript(
          (origin) => location.origin === origin && localStorage.setItem('corvane-device:privacyAgreed', '"1"'),
          packageOrigin,
        )
      }
      return new PackagedApp(page, server, phone)
    })
    phones.forEach(({ files }) => files.remove())
  },
})
