import type { Page } from '@playwright/test'

interface OwnerListFigures {
  households: number
  /** From the opening of the list to its first rows on the screen, CPU slowed four times. */
  openMs: number
  /** From the search key to the rows that were found. */
  searchMs: number
  /** Median time until a further page of rows shows at the end of the list: for pages 2 to 11, and for the last ten pages. */
  firstPagesMs: number
  lastPagesMs: number
  /** Longest time for which the screen stood still while it scrolled to page `pages`. */
  longestFrameMs: number
  pages: number
}

export const median = (values: number[]) => Math.round(values.slice().sort((one, other) => one - other)[Math.floor(values.length / 2)])

/**
 * Opens the owner list of the largest community, searches it, and scrolls down to page `pages`. The browser shows the app with a
 * session. The app's server was started with `BACKEND_HOUSEHOLDS=5000`.
 */
export async function measureOwners(page: Page, pages = 50): Promise<OwnerListFigures> {
  const devtools = await page.context().newCDPSession(page)
  await page.evaluate(() => {
    const community = { communityId: 3900, communityName: '望江新城' }
    localStorage.setItem('corvane:GlobalCommunityInfo', JSON.stringify(community))
  })
  // The first visit loads the page's script. The second visit is measured.
  await page.evaluate(openList)
  await page.evaluate(() => window.phone.pressKey(4))
  await page.waitForFunction(() => window.phone.pages().length === 1)

  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const openMs = await page.evaluate(openList)
  const households = Number((await page.locator('h1', { hasText: '业户管理' }).last().textContent())!.replace(/\D/g, ''))

  const screen = page.locator('.page-frame:not(.page-frame--hidden)')
  const field = screen.getByPlaceholder('请输入房号/姓名/手机号')
  await screen.getByLabel('搜索').first().click()
  await field.fill('2501室')
  const searchMs = await page.evaluate(search, '2501室')
  await field.fill('')
  await page.evaluate(search, '101室')

  const scrolled = await page.evaluate(scrollToPage, pages)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await devtools.detach()

  return {
    households,
    openMs: Math.round(openMs),
    searchMs: Math.round(searchMs),
    firstPagesMs: median(scrolled.times.slice(0, 10)),
    lastPagesMs: median(scrolled.times.slice(-10)),
    longestFrameMs: Math.round(scrolled.longestFrame),
    pages,
  }
}

/** Opens the list and returns the time until its first rows show. Runs in the page. */
async function openList(): Promise<number> {
  const frame = () => new Promise((resolve) => requestAnimationFrame(resolve))
  const start = performance.now()
  void window.phone.open('/pages/workspace/manage/owner/index')
  while (!document.querySelector('.page-frame:not(.page-frame--hidden) .paged-list .card')) await frame()
  await frame()
  return performance.now() - start
}

/** Scrolls the visible list down to page `pages` of its rows. Returns the time for each new page of rows. Runs in the page. */
export async function scrollToPage(pages: number) {
  const screen = document.querySelector('.page-frame:not(.page-frame--hidden)')!
  const area = screen.querySelector('[data-page-scroll]')!
  const cards = screen.getElementsByClassName('card')
  const times: number[] = []
  let longestFrame = 0
  let last = performance.now()
  const frame = async () => {
    await new Promise((resolve) => requestAnimationFrame(resolve))
    longestFrame = Math.max(longestFrame, performance.now() - last)
    last = performance.now()
  }
  for (let page = 2; page <= pages; page++) {
    const start = performance.now()
    const before = cards.length
    area.scrollTop = area.scrollHeight
    while (cards.length === before) await frame()
    await frame()
    times.push(performance.now() - start)
  }
  return { times, longestFrame }
}

/** Searches for the typed text and returns the time until the result shows. Runs in the page. */
async function search(text: string): Promise<number> {
  const screen = document.querySelector('.page-frame:not(.page-frame--hidden)')!
  const frame = () => new Promise((resolve) => requestAnimationFrame(resolve))
  const start = performance.now()
  screen.querySelector('form')!.requestSubmit()
  while (!screen.querySelector('.paged-list .card h2')?.textContent?.endsWith(text)) await frame()
  await frame()
  return performance.now() - start
}
