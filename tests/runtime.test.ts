/*
 * Checks how the app keeps its stack of pages, using a test page that can open itself again and
 * shows its step in the heading. beforeEach logs in and opens that page, so a test begins with the
 * stack [home, start]. The tests then tap, go back, reload or send the app away, and compare the
 * page on top with the list from `app.pages()`, sometimes also with the browser's address. Since
 * stacked pages look alike, a test has to wait for the new heading before it acts on the next
 * page.
 */
import { type App, expect, test } from './support'

const start = 'tests/pages/runtime/start'
const home = 'pages/main/tabbar/index/index'

test.beforeEach(async ({ app }) => {
  await app.login()
  await app.open(start)
})

/** Opens the second page and waits until it shows. Both pages look alike, so an earlier tap would hit the first page. */
async function openSecond(app: App) {
  await app.top.getByText('下一页').click()
  await expect(app.top.getByRole('heading')).toHaveText('第2页')
}

test('a page below keeps its typed text and its scroll position', async ({ app, page }) => {
  const body = app.top.locator('[data-page-scroll]')
  await app.top.getByLabel('备注').fill('三幢')
  await body.evaluate((element) => element.scrollTo(0, 500))
  // An ordinary click would first scroll the button into view and could change the position 500
  // that is compared at the end; a dispatched event leaves the scroll area alone.
  await app.top.getByText('下一页').dispatchEvent('click')
  await expect(app.top.getByRole('heading')).toHaveText('第2页')
  await app.top.getByLabel('返回').click()
  // The order matters: the second page is unloaded before the first one shows again, and the first
  // page itself has no unload, which is why its text and position can survive.
  await expect(app.top.getByTestId('log')).toHaveText('show first, hide, unload 2, show back')
  await expect(app.top.getByLabel('备注')).toHaveValue('三幢')
  expect(await body.evaluate((element) => element.scrollTop)).toBe(500)
  await expect(page).toHaveURL(new RegExp(`#/${start}$`))
})

test('the back key closes open popups, then asks the page, then goes back', async ({ app, page }) => {
  await app.top.getByText('弹层').click()
  await expect(page.getByText('弹层内容')).toBeVisible()
  // The popup is still open and may cover this button. A dispatched event reaches it without
  // Playwright's check that nothing lies above it.
  await app.top.getByText('提问').dispatchEvent('click')
  await expect(page.getByRole('dialog').getByText('确定删除吗？')).toBeVisible()

  // The question was opened last, so the first press closes it with the answer "closed" and leaves
  // the popup. The second press takes the popup.
  await page.goBack()
  await expect(app.top.getByTestId('answer')).toHaveText('closed')
  await expect(page.getByText('弹层内容')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('弹层内容')).toBeHidden()

  // From here on the page asks before it is left. 取消 must leave both pages on the stack, and 确定
  // must remove the upper one.
  await app.top.getByRole('switch').click()
  await page.goBack()
  await page.getByRole('dialog').getByText('取消').click()
  expect(await app.pages()).toEqual([home, start])
  const question = page.getByRole('dialog')
  await expect(question).toHaveCount(0)
  // Two quick presses count as one: the second press is then repeated.
  await expect(async () => {
    // Presses again only while no question shows: a press on an open question would close it, and
    // the loop would undo its own success.
    if (!(await question.count())) await page.goBack()
    await expect(question).toBeVisible({ timeout: 1000 })
  }).toPass()
  await question.getByText('确定').click()
  await expect.poll(() => app.pages()).toEqual([home])

  await page.goBack()
  await expect(page.getByText('再按一次退出应用')).toBeVisible()
  expect(await app.pages()).toEqual([home])
})

test("sixty pages can be opened, and the browser's back button closes them one by one", async ({ app, page }) => {
  // Counting starts at 2 because beforeEach has opened the first page. With the home tab the stack
  // then has 61 entries.
  await page.evaluate(async (route) => {
    for (let step = 2; step <= 60; step++) await window.phone.open(`${route}?step=${step}`)
  }, start)
  await expect(app.top.getByRole('heading')).toHaveText('第60页')
  await app.top.getByText('五页回').click()
  await expect(app.top.getByRole('heading')).toHaveText('第55页')
  // Goes back more often than the browser has history entries. The test pauses after each step, because the app ignores
  // the second press of a double press.
  await page.clock.install()
  // After the jump to page 55 the stack has 56 entries, so `depth` runs from 55 down to 2. The
  // last round leaves the home tab and the first page.
  for (let depth = (await app.pages()).length - 1; depth > 1; depth--) {
    await page.evaluate(() => history.back())
    await page.waitForFunction((left) => window.phone.pages().length === left, depth)
    await page.clock.fastForward(300)
  }
  await expect(app.top.getByRole('heading')).toHaveText('第1页')
  await page.goBack()
  await expect.poll(() => app.pages()).toEqual([home])
})

for (const kind of ['android', 'ios']) {
  test(`two quick taps open one page (${kind})`, async ({ app }) => {
    // This login loads the app anew with the given kind of phone, so the start page has to be
    // opened again.
    await app.login(undefined, `/?phone=${kind}`)
    await app.open(start)
    await app.top.getByText('下一页').dblclick({ delay: 30 })
    await expect(app.top.getByRole('heading')).toHaveText('第2页')
    expect(await app.pages()).toEqual([home, start, start])
  })
}

test('the opened page returns an answer to the page that opened it', async ({ app }) => {
  await openSecond(app)
  await app.top.getByText('回答').click()
  await expect(app.top.getByRole('heading')).toHaveText('第1页')
  await expect(app.top.getByTestId('answer')).toHaveText('第2页的回答')
})

test('a reload opens the same page above the home tab, with unchanged values in its address', async ({ app, page }) => {
  await app.top.getByText('重来').click()
  // The title contains &, =, a space, + and %25. A value that is encoded incompletely or decoded
  // twice on its way through the address would come out different.
  const title = app.top.getByRole('heading', { name: '第a&b=c +%25页' })
  await expect(title).toBeVisible()
  // 重来 leaves a single page without the home tab below it. The reload has to put the home tab
  // back, or there would be nothing to go back to.
  expect(await app.pages()).toEqual([start])
  await page.reload()
  await expect(title).toBeVisible()
  expect(await app.pages()).toEqual([home, start])
})

test('"toast, then go back" closes no page that the user has opened meanwhile', async ({ app, page }) => {
  // The page leaves after 300 ms, and a busy machine needs longer for two taps of its own.
  await app.top.getByRole('button').evaluateAll((buttons: HTMLElement[]) => {
    for (const name of ['保存', '下一页']) buttons.find((button) => button.innerText === name)!.click()
  })
  await expect(page.getByText('保存成功')).toBeVisible()
  await expect(page.getByText('保存成功')).toBeHidden()
  await expect(app.top.getByRole('heading')).toHaveText('第2页')
  // Nothing is opened in between this time, so the delayed step back does close the second page.
  await app.top.getByText('保存', { exact: true }).click()
  await expect(app.top.getByRole('heading')).toHaveText('第1页')
  expect(await app.pages()).toEqual([home, start])
})

test('the app goes to the background and returns', async ({ app, page }) => {
  await app.top.getByLabel('备注').fill('三幢')
  await page.evaluate(() => (window.phone.away = true))
  await page.evaluate(() => (window.phone.away = false))
  // "show front" marks a return to the app, unlike "show back" after a page above has closed. No
  // unload may appear in between.
  await expect(app.top.getByTestId('log')).toHaveText('show first, hide, show front')
  await expect(app.top.getByLabel('备注')).toHaveValue('三幢')
})

test('a waiting overlay blocks all taps and disappears with its page', async ({ app, page }) => {
  await openSecond(app)
  await app.top.getByText('提交').click()
  await expect(page.getByText('正在提交')).toBeVisible()
  // Playwright keeps trying to click a covered button until its time is up, so the short limit
  // turns the blocked tap into a quick failure.
  await expect(app.top.getByText('下一页').click({ timeout: 300 })).rejects.toThrow()
  await app.pressBack()
  await expect(page.getByText('正在提交')).toBeHidden()
})

test('the keyboard never hides the field in which the user types', async ({ app, page }) => {
  const field = app.top.getByLabel('结尾')
  await field.scrollIntoViewIfNeeded()
  await field.focus()
  // The lower viewport takes the place of an opened keyboard, which leaves less height for the
  // page.
  await page.setViewportSize({ width: 390, height: 400 })
  await expect(field).toBeInViewport()
})

test('an address without a page changes nothing', async ({ app }) => {
  await expect(app.open('pages/nowhere')).rejects.toThrow()
  expect(await app.pages()).toEqual([home, start])
})

test("a page that can't be rendered shows a message and can be loaded again; a later error leaves the page unchanged", async ({ app }) => {
  await app.open('tests/pages/runtime/faults')
  await expect(app.top.getByText('页面显示出错了')).toBeVisible()
  await expect(app.top.getByLabel('返回')).toBeVisible()
  await app.tap('重新加载')
  await expect(app.top.getByText('锦绣')).toBeVisible()

  await app.tap('点击')
  await app.tap('弹层')
  await expect(app.top.getByTestId('answer')).toHaveText('没有回答')
  await expect(app.top.getByText('锦绣')).toBeVisible()
  await expect(app.top.getByText(/^慕华$|^国梁$/)).toHaveCount(2)
})
