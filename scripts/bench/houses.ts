import type { Page } from '@playwright/test'
import { scrollToPage } from './owners'
import { slowDown } from './start'

interface HouseFigures {
  houses: number
  /** Number of pages that had been loaded before the tap. */
  pages: number
  /** From the tap to the house's data on the screen, CPU slowed four times. */
  openMs: number
}

/**
 * Scrolls far down the houses of the largest meeting and opens the last house that has loaded. Needs `BACKEND_HOUSEHOLDS=5000`, as
 * `measureOwners` does.
 */
export async function measureHouse(page: Page, pages = 50): Promise<HouseFigures> {
  await page.evaluate(() => window.phone.open('/pages/workspace/vote/offline/index?code=VS1204').then(() => undefined))
  await page.locator('.house-card').first().waitFor()
  const houses = Number((await page.getByText(/^共 \d+ 条$/).textContent())!.replace(/\D/g, ''))
  await page.evaluate(scrollToPage, pages)
  await slowDown(page)
  return { houses, pages, openMs: await page.evaluate(openLastHouse) }
}

/** Taps the last house and returns the time until its data shows. Runs in the page. */
async function openLastHouse(): Promise<number> {
  const cards = document.querySelectorAll<HTMLElement>('.house-card')
  const start = performance.now()
  cards[cards.length - 1].click()
  while (!document.querySelector('.house-facts')) await new Promise((resolve) => requestAnimationFrame(resolve))
  await new Promise((resolve) => requestAnimationFrame(resolve))
  return performance.now() - start
}
